/*
 * Shows one ready-made picture beside a head for a span of map time. Template builds a hidden
 * picture for each kind but None under one content object. PlayWithMapClock picks one and supplies
 * the clock that OnUpdate needs, so it has to come before any update. OnUpdate counts the time
 * down, runs the scale tween backwards and then switches the object off.
 */
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Map.MapCharacterEmoticonElement;
using static Lanelight.Protocol.ActionSetEmote;

namespace Lanelight.Map;

/// <summary>The small sign of a feeling that pops out beside a character's head.</summary>
public sealed class MapCharacterEmoticon : Component
{
    public enum State { Ready, Play }

    static readonly Vector3 rightPosition = new(60, 0, 0), leftPosition = new(-60, 0, 0);

    MapClock? mapClock;
    SceneObject? currentObject;
    EmoteType currentEmoteType;
    State state;

    /// <summary>Map seconds until it closes.</summary>
    float timeLeft;

    public required ScaleTweener inoutAnim { get; init; }

    /// <summary>
    /// The pop scales the root and the mirroring scales this child, so neither overwrites the
    /// other.
    /// </summary>
    public required SceneObject emoticonContentTop { get; init; }

    public required Dictionary<EmoteType, MapCharacterEmoticonElement> emoteElements { get; init; }

    /// <summary>
    /// Stays true while the sign shrinks away, until the tween has stopped.
    /// </summary>
    public bool IsPlay => state == State.Play;

    /// <summary>Whether it is on the left. The pictures are drawn for that side, and mirrored on the right.</summary>
    public bool IsFlip
    {
        get;
        set
        {
            field = value;
            TakeSide();
        }
    }

    /// <summary>
    /// Reaches only the picture that was played last; the others keep their colour.
    /// </summary>
    public float Alpha { set => currentObject?.Get<VaskSpriteRenderer>()!.BaseColor = Color.White.WithAlpha(value); }

    public static MapCharacterEmoticon Template()
    {
        var elements = Array.ConvertAll(Array.FindAll(Enum.GetValues<EmoteType>(), static type => type != EmoteType.None),
            MapCharacterEmoticonElement.Template);
        var content = new SceneObject("Content").AddChildren([.. elements]);
        var tween = new ScaleTweener { From = Vector2.Zero, Duration = 0.22f, Curve = Ease.BackOut, Enabled = false };
        return new SceneObject("Emoticon", tween).AddChild(content).Put(new MapCharacterEmoticon
        {
            inoutAnim = tween,
            emoticonContentTop = content,
            emoteElements = elements.ToDictionary(element => element.emoteType),
        }).Hidden();
    }

    /// <summary>Replaces the one that shows.</summary>
    public void PlayWithMapClock(MapClock mapClock, EmoteType emoteType, PlayType playType, float durationTick, bool playInAnim)
    {
        (this.mapClock, currentEmoteType, state, Object.Active) = (mapClock, emoteType, State.Play, true);
        // Infinity minus any progress stays infinity, so such a sign never closes by itself. A
        // duration of 0 becomes the smallest positive number, because OnUpdate starts the closing
        // tween only from a time above 0.
        timeLeft = playType == PlayType.Infinity ? float.PositiveInfinity : MathF.Max(durationTick * MapClock.TICK_UNIT, float.Epsilon);
        TakeSide();
        // Has to come before currentObject is replaced, or the old picture would stay visible
        // beside the new one.
        Hide();
        currentObject = Find(emoteType)?.Object;
        Show();
        inoutAnim.Restart(skipToEnd: !playInAnim);
    }

    /// <summary>Its time goes on.</summary>
    public void Hide() => currentObject?.Active = false;

    public void Show() => currentObject?.Active = true;

    protected override void OnUpdate()
    {
        // The closing tween starts once, in the frame that brings the time to 0 or below. Later
        // frames take the other branch and wait for it to end.
        if (timeLeft > 0)
        {
            timeLeft -= mapClock!.ProgressTime;
            if (timeLeft <= 0)
                inoutAnim.PlayReverse();
        }
        else if (!inoutAnim.Enabled)
            (state, Object.Active) = (State.Ready, false);
    }

    /// <summary>
    /// None for a kind without a picture: nothing shows then, but the time still runs.
    /// </summary>
    MapCharacterEmoticonElement? Find(EmoteType type) => emoteElements.TryGetValue(type, out var element) ? element : null;

    void TakeSide()
    {
        var element = Find(currentEmoteType);
        var isLeft = element?.positionFlipType switch
        {
            PositionFlipType.AlwaysLeft => true,
            PositionFlipType.AlwaysRight => false,
            _ => IsFlip,
        };
        // With IsFlip false, Talk stands at x = 60 with an x scale of -1, while a kind with
        // ImageFlipType.None stands there unmirrored.
        var isMirrored = !IsFlip && element?.imageFlipType != ImageFlipType.None;
        (emoticonContentTop.Position, emoticonContentTop.Scale) = (isLeft ? leftPosition : rightPosition, new(isMirrored ? -1 : 1, 1));
        emoticonContentTop.Jump();
    }
}

/// <summary>The picture of one kind of emoticon, which sways while it shows.</summary>
public sealed class MapCharacterEmoticonElement : Component
{
    public enum ImageFlipType { None, Flip }

    public enum PositionFlipType { Flip, AlwaysRight, AlwaysLeft }

    public required EmoteType emoteType { get; init; }

    public ImageFlipType imageFlipType { get; init; }

    public PositionFlipType positionFlipType { get; init; }

    /// <summary>Only what points away from the head is mirrored; notes and question marks would read wrongly.</summary>
    public static MapCharacterEmoticonElement Template(EmoteType type)
    {
        var sprite = MapSprites.Sprite($"{type}", MapSprites.Atlas[$"emote_{type}"], MapSprites.Middle, MapLayers.Icon);
        sprite.PixcelSize /= 2;
        var pointsAway = type is EmoteType.Talk or EmoteType.Joy or EmoteType.Loud or EmoteType.Sweat or EmoteType.Balloon;
        return sprite.Object.Put(new MapCharacterEmoticonElement
        {
            emoteType = type,
            imageFlipType = pointsAway ? ImageFlipType.Flip : ImageFlipType.None,
        }).Hidden();
    }

    /// <summary>
    /// Swings between -7 and 7 about once a second (2π / 6 ≈ 1.05), on real time, so it doesn't
    /// follow the map clock.
    /// </summary>
    protected override void OnUpdate() => Object.Rotation = 7 * (float)Math.Sin(Time.RealTime * 6);
}
