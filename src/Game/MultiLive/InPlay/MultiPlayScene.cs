/*
 * Builds the play scene and, for a multi play only, passes the scene builder a callback that puts
 * in the shared score gauge and the room's network, skills, sync and flow, each made before the
 * parts that hold it.
 */
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The scene of a play, with the room's parts in it when it is played together.</summary>
public static class MultiPlayScene
{
    public static IEnumerable<SceneObject?> Build() =>
        RhythmGameScene.Build(RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi ? AddRoom : null);

    static void AddRoom(SceneObject play)
    {
        // The gauge goes on the object that carries Score. Single throws unless the scene has
        // exactly one, inactive ones included.
        var gauge = play.GetAllBelow<Score>(withInactive: true).Single().Object.Put(new MultiPlayScoreGauge());
        var room = new SceneObject(nameof(RhythmGameNetworkManager));
        var network = room.Put(new RhythmGameNetworkManager
        {
            Sender = room.Put(new MultiPlaySocketSender(SocketMessages.PLAY_VIEW_ID)),
            Receiver = room.Put(new MultiPlaySocketReceiver(SocketMessages.PLAY_VIEW_ID)),
        });
        var skills = room.Put(new SituationSkillNetworkManager { Network = network });
        var sync = new MultiPlayInGameNetworkManager { Network = network, Skills = skills, Gauge = gauge };
        room.AddChild(new SceneObject("InGameNetworkManager", sync));
        play.AddChild(room.Add(new MultiPlayFlow { Network = network, Skills = skills, Sync = sync }));
    }
}
