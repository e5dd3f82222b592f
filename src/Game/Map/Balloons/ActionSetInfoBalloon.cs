/*
 * Draws a balloon with up to five faces and a "new" mark, and fades it in and out. Template builds
 * all five face slots once; Setup then shows as many as needed and fits the background to them.
 * Everything visible lies under one panel, whose alpha the fades drive.
 */
using System.Numerics;
using Lanelight.Cards;

namespace Lanelight.Map;

/// <summary>On the world map: the faces of those who talk in an area. The tip of its tail is at its place.</summary>
public sealed class ActionSetInfoBalloon : Component
{
    const float _1CHARACTER_WIDTH = 96, Height = 104, Middle = 68;
    const int Slots = 5;

    public required Sprite balloonBackSprite { get; init; }

    public required SceneObject newObject { get; init; }

    public required Panel contentWidget { get; init; }

    /// <summary>The first child of each is the separator after it.</summary>
    public required Sprite[] characterIcons { get; init; }

    public required SceneObject characterContainer { get; init; }

    public static SceneObject Template()
    {
        var back = Group("Back").Put(new Sprite { Image = MapSprites.Atlas["talk_back"], Height = Height }).At(0, Middle);
        var tail = Group("Tail").Put(new Sprite { Image = MapSprites.Atlas["talk_tail"], Pivot = new Vector2(0.5f, 1) }).AtNaturalSize();
        var mark = Group("New").Add(new Sprite { Image = MapSprites.Atlas["mark_new"], Width = 81, Height = 54 });
        Sprite[] faces = [.. Enumerable.Range(0, Slots).Select(Face)];
        var row = Group("Faces", [.. faces]);
        // The back reaches from 68 - 52 = 16 up to 120. The tail hangs from 18, overlapping it by
        // 2 so that no gap shows.
        var content = Group("Content", back, tail.At(0, Middle - Height / 2 + 2), row, mark.At(0, Middle + Height / 2 + 8))
            .Put(new Panel());
        return Group(nameof(ActionSetInfoBalloon), content).Add(new ActionSetInfoBalloon
        {
            balloonBackSprite = back,
            newObject = mark,
            contentWidget = content,
            characterIcons = faces,
            characterContainer = row,
        });
    }

    /// <summary>Shows the first five at most.</summary>
    public void Setup(uint[] characterIds, bool isNew)
    {
        var count = Math.Min(characterIds.Length, Slots);
        foreach (var (i, face) in characterIcons.Index())
        {
            face.Object.Active = i < count;
            // Separators stand only between visible faces: three faces show those of the first
            // two. This relies on the separator being the first child, as Face adds it.
            face.Object.Children[0].Active = i < count - 1;
            if (i < count)
                face.Object.Name = face.ImageName = SituationUtility.GetCharacterIconSpriteName(characterIds[i]);
        }
        // Moves the row left by half its width to centre it. Three faces are shifted by -144,
        // which puts their middles at -96, 0 and 96.
        characterContainer.At(-count * _1CHARACTER_WIDTH / 2, 0);
        // Adds 5 on either side of the row: three faces give 298, and the mark then lies at -149 +
        // 14 = -135.
        balloonBackSprite.Width = count * _1CHARACTER_WIDTH + 10;
        newObject.At(-balloonBackSprite.Width / 2 + 14, newObject.Y).Active = isNew;
        // Undoes what an earlier fade left behind.
        updateAlpha(1);
    }

    public void FadeIn(float duration, float delay)
    {
        // FadeOut leaves the balloon inactive when it arrives, so it has to be switched on again
        // first.
        Object.Active = true;
        Fade(0, 1, duration, delay);
    }

    public void FadeOut(float duration, float delay) => Fade(1, 0, duration, delay);

    static Sprite Face(int slot)
    {
        var face = Picture("Face", "", 84, 84).At((slot + 0.5f) * _1CHARACTER_WIDTH, Middle);
        // Half a slot from the face's middle, which is the border to the next slot.
        face.Object.AddChild(Fill("Separator", Palette.Line, 2, 48).At(_1CHARACTER_WIDTH / 2, 0));
        return face;
    }

    /// <summary>A fade that another one replaces neither shows nor hides the balloon.</summary>
    void Fade(float from, float to, float duration, float delay)
    {
        // Applied before the delay, so the balloon waits at the starting alpha and doesn't jump
        // when the fade begins.
        updateAlpha(from);
        var tween = Object.Animate(from, to, duration, updateAlpha, Ease.Linear).After(delay).Named(nameof(Fade));
        // On arrival the target decides: 1 keeps the balloon active, 0 switches it off.
        tween.Then(() => Object.Active = tween.HasArrived ? to > 0 : Object.Active);
    }

    void updateAlpha(float alpha) => contentWidget.Alpha = alpha;
}
