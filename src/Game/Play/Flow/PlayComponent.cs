using System.Collections;

namespace Lanelight.Play;

/// <summary>A part of the play scene; it knows the play by looking above itself.</summary>
public abstract class PlayComponent : Component
{
    InGameManager? play;

    public InGameManager InGameManager_ =>
        play ??= Object.GetAbove<InGameManager>() ?? throw new InvalidOperationException($"{this} is in no play");
}

/// <summary>
/// Something that lives along with a play: the stage, its characters, cut-ins. The play calls all that it finds below
/// itself, in the order of the tree; a part leaves out what it has nothing to do with.
/// </summary>
public abstract class PlayPart : PlayComponent
{
    /// <summary>Set-up before the chart is read.</summary>
    public virtual void OnAwakeStart() { }

    /// <summary>What must be loaded behind the title board, in steps; the play waits for it.</summary>
    public virtual IEnumerator? LoadResources() => null;

    /// <summary>What must be shown once, unseen behind the title board, so that it costs nothing later; the play waits for it.</summary>
    public virtual IEnumerator? Rehearse() => null;

    /// <summary>The last of the set-up: chart, notes and members are there.</summary>
    public virtual void OnAwakeEnd() { }

    /// <summary>The title board appears.</summary>
    public virtual void ExecStart() { }

    /// <summary>The title board is gone and the lanes come in.</summary>
    public virtual void IntroAnimation() { }

    /// <summary>What the music must wait for after the intro, such as the other players of a room.</summary>
    public virtual IEnumerator? WaitBeforeMusic() => null;

    /// <summary>Once for each pass of the running play.</summary>
    public virtual void ExecUpdate(float deltaTime) { }

    /// <summary>The song was cleared.</summary>
    public virtual void OutroAnimation() { }

    /// <summary>The scene is about to be left.</summary>
    public virtual void OnExit() { }
}
