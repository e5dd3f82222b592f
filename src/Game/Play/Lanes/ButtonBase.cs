using System.Numerics;

namespace Lanelight.Play;

/// <summary>A button of the play, which gets its touches from the play itself. Points are pixels of the screen.</summary>
public abstract class ButtonBase : PlayComponent
{
    public required ButtonType ButtonType_ { get; init; }

    public virtual void ExecTouchBegan(Vector2 inputPos, int fingerId) { }

    public virtual void ExecTouchMoved(Vector2 inputPos, int fingerId) { }

    public virtual void ExecTouchEnded(Vector2 inputPos, int fingerId) { }
}
