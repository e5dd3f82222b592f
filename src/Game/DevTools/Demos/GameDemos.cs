using System.Collections;
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.DevTools.DebugParts;
using static Lanelight.Play.InGameCutinController;

namespace Lanelight.DevTools;

/// <summary>A chart that plays itself, in a play that never ends and that the server hears nothing of.</summary>
public class BMSDemo : Demo
{
    const uint Song = 24;

    public static IEnumerable<SceneObject> Build() => new BMSDemo().Stage();

    /// <summary>What the demo adds to the play's interface.</summary>
    protected virtual SceneObject Controls() => Group("Controls");

    protected override void OnStart() => StartRoutine(Begin());

    IEnumerator Begin()
    {
        var start = RhythmGameStartData.Instance;
        (start.PlayMode, start.RhythmGameMode) = (RhythmGamePlayMode.Single, RhythmGameMode.Debug);
        DeckUtility.SetupRhythmGameDeckUserSituation(null);
        start.Choose(MasterMusicUtil.GetMusicData(Song)!, DifficultyType.hard);
        yield return Fetch(PlayContent.Bundles());

        var name = $"{GetType().Name}Play";
        Scene.Register(name, () => RhythmGameScene.Build(play =>
        {
            play.Add(new PlayerHand(secondsLate: 0)).Add(new DebugMode());
            play.Find("UI_Root/Layer_TopMost")!.AddChild(Controls());
        }));
        Scene.Load(name);
    }

    /// <summary>Ends with the play, since whoever leaves it for the menus may start a real live there.</summary>
    sealed class DebugMode : Component
    {
        protected override void OnDestroy() => RhythmGameStartData.Instance?.RhythmGameMode = RhythmGameMode.Normal;
    }
}

/// <summary>The same play with a button for each member's cut-in, and for that of a combo.</summary>
public sealed class DemoCutin : BMSDemo
{
    public static new IEnumerable<SceneObject> Build() => new DemoCutin().Stage();

    protected override SceneObject Controls()
    {
        var skills = Enumerable.Range(0, GameDefine.DeckMemberMaxCount)
            .Select(member => Key($"Skill {member + 1}", () => Show(CutinType.Skill, member), 130).Object);
        return Row([.. skills, Key("Combo", () => Show(CutinType.Combo, 0), 130)]).At(0, 230);

        static void Show(CutinType type, int member)
        {
            if (Scene.Find<InGameCutinController>() is { } cutin && cutin.SmallPictureOf(member) != null)
                cutin.RegisterCutin(type, member, ExecuteType.ForceExecuteClearQueue);
        }
    }
}

/// <summary>From now on the town has only the action sets and things that are listed here, all of them read.</summary>
public sealed class demoActionSet : Component
{
    public sealed record DemoActionSetTestDataElement(uint areaId, uint[] actionSetIds, uint[] areaItemIds);

    static readonly DemoActionSetTestDataElement[] testArea = [new(1, [4], []), new(4, [1], [])];

    public static IEnumerable<SceneObject> Build() => [new SceneObject(nameof(demoActionSet), new demoActionSet())];

    protected override void OnStart()
    {
        var areaIds = MasterDataManager.Instance.LoadMasterData()!.masterAreaMap!.entries!.Keys;
        MenuBootData.Instance.TestAreas = new() { entries = [.. areaIds.Select(Area)] };
        Scene.Load(SceneNames.Menu);
    }

    static UserAreaResponse Area(uint areaId)
    {
        var listed = Array.Find(testArea, area => area.areaId == areaId) ?? new(areaId, [], []);
        var sets = listed.actionSetIds.Select(id => new UserActionSet { actionSetId = id, status = UserStory.STATUS_ALREADY_READ });
        return new() { areaId = areaId, actionSets = [.. sets], areaItemIds = listed.areaItemIds };
    }
}
