using System.Numerics;
using Lanelight.Play;

namespace Lanelight.DevTools;

/// <summary>
/// Prints a line whenever the game has come to stand somewhere else, so that a program outside can play it in its window:
/// <c>errors=0 Menu Home MenuListDialog: Profile=560,210 …</c>. That is the scene, its screen and its dialogs, then each button
/// that would answer a click, in pixels from the upper left corner.
/// </summary>
public sealed class Narrator : Component
{
    const int StepsBetweenLooks = 10;

    string? seen, told;
    int touches;

    protected override void OnWake() => Scene.Keep(Object);

    protected override void OnUpdate()
    {
        foreach (var touch in Touches.Now)
            if (touch is { Phase: TouchPhase.Began, IsExact: false })
                touches++;
        if (Time.Frame % StepsBetweenLooks != 0)
            return;
        var now = $"errors={Log.Errors} {string.Join(' ', Place())}: {string.Join(' ', Buttons().Append($"touches={touches}"))}";
        if (now == seen && now != told)
            Console.WriteLine(told = now);
        seen = now;
    }

    static IEnumerable<string> Place()
    {
        yield return Scene.Name;
        if (ScreenManager.Instance is { CurrentScreenType: not MenuScreenType.None } screens)
            yield return $"{screens.CurrentScreenType}";
        foreach (var dialog in Scene.FindAll<AbstractDialog>().Where(dialog => dialog.CurrentState == AbstractDialog.DialogState.Show))
            yield return dialog.GetType().Name;
    }

    static IEnumerable<string> Buttons()
    {
        foreach (var item in Scene.FindAll<VaskUIButton>().Where(SceneObjectUtility.IsForemostObject).Select(button => button.Object)
            .Concat(Scene.FindAll<PauseButton>().Where(button => button.CanPause).Select(button => button.Object)))
            if (Camera.Of(item.Layer)?.ToScreen(item.WorldPosition) is { } at && IsInWindow(at))
                yield return $"{item.Name}={Display.Corner.X + at.X:0},{Display.Corner.Y + Display.Height - at.Y:0}";
    }

    static bool IsInWindow(Vector3 at) => at.X >= 0 && at.X < Display.Width && at.Y >= 0 && at.Y < Display.Height;
}
