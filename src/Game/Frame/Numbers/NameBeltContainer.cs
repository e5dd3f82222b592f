/*
 * Animates the width of a belt picture and shows the name only while the belt is fully open.
 * Opening and closing both go through one method, which sets the state, hides the name and
 * remembers the newest tween, so that an overtaken one cannot settle the state.
 */
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>A belt that unrolls to the right, or flipped to the left, and then shows a name.</summary>
public sealed class NameBeltContainer : Component
{
    public enum State { Close, Opening, Open, Closing }

    const float AnimTime = 0.125f;

    Tween? rolling;

    public required Sprite BeltSprite { get; init; }

    public required Label NameLabel { get; init; }

    public float MaxBeltSize { get; init; } = 256;

    public State CurrentState { get; private set; }

    public void SetNameText(string text) => NameLabel.Text = text;

    public void SetBeltSpriteName(string spriteName) => BeltSprite.Image = Art.Image(spriteName);

    public void Open(Action? onFinished = null, bool isFlip = false)
    {
        BeltSprite.Pivot = new Vector2(isFlip ? 1 : 0, 0.5f);
        // Half a belt from the pivot: with 256, 128 to the right, or to the left when flipped.
        NameLabel.Object.X = BeltSprite.Object.X + (isFlip ? -MaxBeltSize : MaxBeltSize) / 2;
        Roll(State.Opening, 0, MaxBeltSize, State.Open, onFinished);
    }

    /// <summary>
    /// Starts at the present width, so closing a half-open belt does not jump.
    /// </summary>
    public void Close(Action? onFinished = null) => Roll(State.Closing, BeltSprite.Width, 0, State.Close, onFinished);

    protected override void OnWake() => (BeltSprite.Enabled, NameLabel.Enabled) = (false, false);

    /// <summary>One that is replaced tells nobody of its end.</summary>
    void Roll(State during, float from, float to, State after, Action? onFinished)
    {
        CurrentState = during;
        (BeltSprite.Enabled, NameLabel.Enabled) = (true, false);
        BeltSprite.Width = from;
        var own = rolling = Object.Animate(from, to, AnimTime, width => BeltSprite.Width = width, Ease.Linear).Named("Belt");
        own.Then(() =>
        {
            // Otherwise an opening overtaken by a close would show the name again.
            if (rolling != own)
                return;
            CurrentState = after;
            (BeltSprite.Enabled, NameLabel.Enabled) = (after == State.Open, after == State.Open);
            // Comes last, so that a callback may start the next roll.
            onFinished?.Invoke();
        });
    }
}
