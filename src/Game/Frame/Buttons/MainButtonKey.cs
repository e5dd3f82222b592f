using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Enter and Space press the main button of whatever lies in front: a dialog's only one, too, and the ground where a tap anywhere
/// leads on. In a live they never do: there they play, and drumming fingers must not answer a question.
/// </summary>
public sealed class MainButtonKey : SingletonComponent<MainButtonKey>
{
    /// <summary>The least share of the view's width and height that a button for a tap anywhere covers.</summary>
    const float WholeView = 0.9f;

    protected override void OnLateUpdate()
    {
        if (!MainKey.WentDown || Scene.Name == SceneNames.RhythmGame)
            return;
        var button = MainButton() ?? Ground();
        var isTooSoon = button != null && MainKey.IsTooSoonFor(button.Object);
        if (!isTooSoon && button?.Object.GetAbove<AbstractDialog>() is { IsUnseen: true } dialog)
        {
            // Counted as a press for something else, so that the next of a quick series doesn't answer either.
            MainKey.Use(dialog.Object);
            return;
        }
        MainKey.Use(button?.Object);
        if (button == null || isTooSoon)
            return;
        button.OnPress(true);
        button.OnPress(false);
        button.OnClick();
    }

    /// <summary>None where several could be meant.</summary>
    static VaskUIButton? MainButton()
    {
        var inFront = Scene.FindAll<VaskUIButton>().FindAll(SceneObjectUtility.IsForemostObject);
        return Only(inFront.FindAll(static button => button.Look == Look.Primary)) ??
            Only(inFront.FindAll(static button => button.Object.GetAbove<AbstractDialog>()?.HasAtFoot(button) == true));

        static VaskUIButton? Only(List<VaskUIButton> buttons) => buttons.Count == 1 ? buttons[0] : null;
    }

    static VaskUIButton? Ground()
    {
        var middle = new Vector2(Display.Width, Display.Height) / 2;
        return Scene.ObjectAt(middle)?.Get<VaskUIButton>() is { Enabled: true } button &&
            Covers(1, 0) && Covers(-1, 0) && Covers(0, 1) && Covers(0, -1) ? button : null;

        bool Covers(int x, int y) => Scene.ObjectAt(middle * (Vector2.One + new Vector2(x, y) * WholeView)) == button.Object;
    }
}
