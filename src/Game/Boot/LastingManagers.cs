using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Tutorial;

namespace Lanelight.Boot;

/// <summary>
/// The managers that outlive scenes. Every scene that the program can begin with brings them; a second set destroys itself.
/// </summary>
public static class LastingManagers
{
    /// <summary>They wake in this order.</summary>
    public static SceneObject Build() => new("SingletonContainer",
        new SystemLog(),
        new VaskSoundManager(),
        new SampleMusicController(),
        new DialogManager(),
        new MainButtonKey(),
        new APIManager(),
        new UserAccountManager(),
        new MasterDataManager(),
        new UserDataManager(),
        new SettingsManager(),
        new TutorialManager(),
        new RoomNetwork(),
        new MenuBootData(),
        new RhythmGameStartData(),
        new RhythmGameClearData(),
        new AttributionStartUp());
}
