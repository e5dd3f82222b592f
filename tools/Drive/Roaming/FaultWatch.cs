using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Tutorial;
using static Lanelight.Frame.MenuScreenType;

namespace Lanelight.Drive;

/// <summary>Looks after each step for states that the menus must never be in, and fails the script on one.</summary>
sealed class FaultWatch
{
    /// <summary>Seconds that a cover or an overlay may stay: longer than a request takes to time out.</summary>
    const int Patience = 75;

    static readonly (string Name, Func<ScreenManager, bool> IsThere)[] Obstacles =
    [
        ("The tap cover", screens => screens.IsTapDisabled),
        ("The black of a fade", screens => screens.FadeController is { IsLive: true, CurrentColor.A: >= 1 }),
        ("The loading screen", screens => screens.IsActiveScreen(MenuScreenType.Loading)),
        ("The network indicator", screens => screens.IsActiveScreen(MenuScreenType.NetworkIndicator)),
        ("The transmitting overlay", screens => screens.IsActiveScreen(MenuScreenType.Transmitting)),
    ];

    static readonly MenuScreenType[] TutorialScreens =
    [
        None, Event, MusicSelect, SoloLiveDeckSelect, SoloLiveResult, LiveReward, MenuScreenType.Home,
        StoryTypeSelect, StorySelect, WorldMap,
    ];

    readonly int[] stepsThere = new int[Obstacles.Length];

    /// <summary>The screens that have been current at some time, unlike overlays.</summary>
    readonly HashSet<ScreenLayer> fullScreens = [];

    public int Steps { get; private set; }

    public double Seconds => Steps / (double)Time.StepsPerSecond;

    /// <summary>For how long the oldest cover or overlay has been there.</summary>
    public double SecondsInTheWay => stepsThere.Max() / (double)Time.StepsPerSecond;

    public void Look(Cost _)
    {
        Steps++;
        var screens = ScreenManager.Instance;
        for (var i = 0; i < Obstacles.Length; i++)
        {
            stepsThere[i] = screens.Exists() && Obstacles[i].IsThere(screens) ? stepsThere[i] + 1 : 0;
            if (stepsThere[i] > Patience * Time.StepsPerSecond)
                throw new ScriptException($"{Obstacles[i].Name} has stayed for {Patience} s");
        }
        if (screens.Exists() && screens.IsActiveScreen(screens.CurrentScreenType))
            LookForSecondScreen(screens.GetLayerComponent<ScreenLayer>(screens.CurrentScreenType)!);
        if (screens.Exists() && TutorialManager.Instance is { IsComplete: false, CurrentCheckPointName: not null }
            && !TutorialScreens.Contains(screens.CurrentScreenType))
            throw new ScriptException($"The tutorial has let the player out, to {screens.CurrentScreenType}");
    }

    void LookForSecondScreen(ScreenLayer current)
    {
        fullScreens.RemoveWhere(screen => !screen.Exists());
        fullScreens.Add(current);
        if (fullScreens.FirstOrDefault(screen => screen != current && screen.ScreenLayerState == ScreenLayer.State.Playing) is { } other)
            throw new ScriptException($"Two screens show at once: '{other.Object.Name}' beside '{current.Object.Name}'");
    }
}
