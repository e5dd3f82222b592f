/*
 * Pops up one stamp, lets it rest and hides it again. Play stores the sender and the stamp, resets
 * the look and starts loading; the pop waits for the picture, while RestAndGo counts from the call
 * itself. At the end the object is only deactivated, so the same body can be played again.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.MultiLive;

/// <summary>A stamp that pops up at a member's cell, rests and goes.</summary>
public sealed class StampBody : Component, ITemplate
{
    const float ShowSeconds = 3, PopSeconds = 0.2f;

    readonly UITextureLoader textureLoader = LoadedPicture("Picture", 156, 162);
    readonly Sprite nameContainer = Picture("NamePlate", "leaning_small", 150, 28).At(0, -96);
    readonly Label labelName = Label("Name", Type.Strong.Sized(16).In(Palette.Paper)).AsWritten().Within(130);
    readonly ScaleTweener tweenScale = new() { Duration = PopSeconds, Enabled = false };
    Routine? playCoroutine;

    public ulong UserId { get; private set; }

    public uint StampId { get; private set; }

    public static SceneObject Template()
    {
        var body = new StampBody();
        body.nameContainer.Object.AddChild(body.labelName);
        return Group("StampBody", body.textureLoader, body.nameContainer).Add(body.tweenScale).Add(body);
    }

    public void Initialize()
    {
        textureLoader.ClearTexture();
        nameContainer.Object.Active = tweenScale.Enabled = false;
        // Zero scale keeps the stamp out of sight until the load callback pops it up.
        Object.Scale = Vector2.Zero;
    }

    public void SetNameplateColor(Color color) => nameContainer.Color = color;

    /// <param name="userName">Empty shows no name plate.</param>
    public void Play(ulong userId, uint stampId, string userName, int depth, string fileName)
    {
        (UserId, StampId, Object.Active) = (userId, stampId, true);
        Initialize();
        labelName.Text = userName;
        textureLoader.Load(AssetBundleNames.GetStampBundleName(stampId), fileName, _ =>
        {
            nameContainer.Object.Active = userName.Length > 0;
            Pop(Vector2.Zero, Vector2.One, Ease.BackOut);
        });
        (textureLoader.Texture.Depth, nameContainer.Depth, labelName.Depth) = (depth, depth + 1, depth + 2);
        // The old routine would hide the new stamp too early: played again after 2 seconds, it
        // would vanish at 3.2, just 1.2 seconds after it came.
        playCoroutine?.Stop();
        // Under an inactive parent no routine is started, so the body is switched off at once;
        // otherwise it would turn up with the parent later and nothing would take it away.
        if (Object.ActiveInScene)
            playCoroutine = StartRoutine(RestAndGo());
        else
            Object.Active = false;
    }

    IEnumerator RestAndGo()
    {
        yield return Wait.Seconds(ShowSeconds);
        Pop(Vector2.One, Vector2.Zero, Ease.QuadIn);
        // Waits as long as the shrinking lasts, so that the object isn't switched off in the
        // middle of it.
        yield return Wait.Seconds(PopSeconds);
        Object.Active = false;
    }

    void Pop(Vector2 from, Vector2 to, Curve curve)
    {
        (tweenScale.From, tweenScale.To, tweenScale.Curve) = (from, to, curve);
        tweenScale.ResetToBeginning();
        tweenScale.PlayForward();
    }
}
