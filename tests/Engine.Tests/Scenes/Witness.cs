/*
 * Turns each life-cycle callback of a component into a line such as "Window wake" in a diary that
 * the caller owns, then calls Then with the bare callback name, so that a test can act in the
 * middle of a callback.
 */
namespace Lanelight.Engine.Tests.Scenes;

/// <summary>Writes down every callback, under its object's name.</summary>
public class Witness(List<string> diary) : Component
{
    public Action<string>? Then { get; init; }

    protected internal override void OnWake() => Note("wake");

    protected internal override void OnEnable() => Note("enable");

    protected internal override void OnStart() => Note("start");

    protected internal override void OnUpdate() => Note("update");

    protected internal override void OnLateUpdate() => Note("late");

    protected internal override void OnDisable() => Note("disable");

    protected internal override void OnDestroy() => Note("destroy");

    void Note(string what)
    {
        diary.Add($"{Object.Name} {what}");
        Then?.Invoke(what);
    }
}
