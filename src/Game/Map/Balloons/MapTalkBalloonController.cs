using System.Numerics;

namespace Lanelight.Map;

/// <summary>The few talk balloons that all characters of the map share.</summary>
public sealed class MapTalkBalloonController : Component
{
    public const int BALLOON_RESOURCE_COUNT = 3;

    /// <summary>Where a balloon on the map clock is fixed, as a share of the character's height.</summary>
    const float HeadShare = 0.88f;

    /// <summary>The one that was handed out longest ago comes first.</summary>
    readonly List<TalkBalloon> talkBalloons = [];

    /// <summary>Which character holds which balloon.</summary>
    readonly Dictionary<uint, TalkBalloon> usingMap = new(BALLOON_RESOURCE_COUNT);
    readonly Action<TalkBalloon> onFinishTalkBalloon;

    Dictionary<uint, MapObjectCharacter> spawnCharacters = [];
    Camera mapCamera = null!, uiCamera = null!;
    MapClock mapClock = null!;

    public MapTalkBalloonController() => onFinishTalkBalloon = balloon => usingMap.Remove(balloon.CharacterId);

    /// <param name="refSpawnCharacters">The map's own table, which is not copied.</param>
    /// <param name="mapCamera">Follows drags and pinches that begin on a balloon, too.</param>
    /// <param name="uiCamera">The camera that draws <paramref name="parent"/>.</param>
    public void Init(SceneObject parent, Dictionary<uint, MapObjectCharacter> refSpawnCharacters, MapCamera mapCamera, Camera uiCamera,
        MapClock mapClock)
    {
        (spawnCharacters, this.mapCamera, this.uiCamera, this.mapClock) = (refSpawnCharacters, mapCamera.viewCamera, uiCamera, mapClock);
        for (var i = 0; i < BALLOON_RESOURCE_COUNT; i++)
        {
            var balloon = WidgetUtil.InstantiateTemplate(TalkBalloon.Template, parent, $"TalkBalloon{i}").Get<TalkBalloon>()!;
            MapTaps.AddTrigger(balloon.collider2D, mapCamera.screenCollider);
            balloon.Neighbours = refSpawnCharacters;
            talkBalloons.Add(balloon);
        }
    }

    public TalkBalloon ShowDependMapClock(uint characterId, float durationTick, string text, string voiceName, bool cutFadeIn)
    {
        var balloon = HandOut(characterId, HeadShare);
        balloon.SetDepth(usingMap.Count);
        balloon.PlayDependMapClock(mapClock, durationTick, characterId, text, voiceName, cutFadeIn, onFinishTalkBalloon);
        return balloon;
    }

    /// <summary>For as long as the text takes to read.</summary>
    public void Show(uint characterId, string text, string voiceName) =>
        HandOut(characterId, 1).Play(characterId, text, voiceName, onFinishTalkBalloon);

    /// <summary>False for a character out of view whose balloon would cut short one that the player can read.</summary>
    public bool HasRoomFor(uint characterId) => usingMap.ContainsKey(characterId) || Spare() != null || IsInView(characterId);

    public void Hide(uint characterId)
    {
        if (usingMap.Remove(characterId, out var balloon))
            balloon.Stop();
    }

    public void Hide()
    {
        foreach (var balloon in talkBalloons)
            balloon.Stop();
        usingMap.Clear();
    }

    public void SetActive(bool isActive) => Enabled = isActive;

    /// <summary>Where balloons would cover each other, the higher one rises, and its longer tail passes behind the lower one.</summary>
    protected override void OnUpdate()
    {
        foreach (var character in spawnCharacters.Values)
            character.FindFace();
        foreach (var balloon in talkBalloons)
        {
            if (!balloon.IsPlay)
                continue;
            var lift = 0f;
            foreach (var other in talkBalloons)
            {
                if (!other.IsPlay || balloon.LiftOver(other) is not (> 0 and var needed))
                    continue;
                lift = MathF.Max(lift, needed);
                if (balloon.Object.SiblingIndex > other.Object.SiblingIndex)
                    balloon.Object.SiblingIndex = other.Object.SiblingIndex;
            }
            balloon.LiftTowards(lift);
        }
    }

    TalkBalloon HandOut(uint characterId, float heightShare)
    {
        var (character, balloon) = (spawnCharacters[characterId], getUseResource(characterId));
        balloon.SetHUD(character, new Vector2(0, character.Size.Y * heightShare), mapCamera, uiCamera);
        balloon.Object.SiblingIndex = int.MaxValue;
        return balloon;
    }

    /// <summary>The character's own, else a spare one. Only when all can be read is the oldest cut short.</summary>
    TalkBalloon getUseResource(uint characterId)
    {
        if (!usingMap.TryGetValue(characterId, out var balloon))
        {
            balloon = Spare() ?? talkBalloons[0];
            if (usingMap.GetValueOrDefault(balloon.CharacterId) == balloon)
                usingMap.Remove(balloon.CharacterId);
            usingMap[characterId] = balloon;
        }
        talkBalloons.Remove(balloon);
        talkBalloons.Add(balloon);
        return balloon;
    }

    /// <summary>A free balloon, or else one whose speaker is out of view.</summary>
    TalkBalloon? Spare()
    {
        if (talkBalloons.Find(static each => !each.IsPlay) is { } free)
            return free;
        foreach (var balloon in talkBalloons)
            if (!IsInView(balloon.CharacterId))
                return balloon;
        return null;
    }

    /// <summary>Whether the place of the character's balloon lies within the view.</summary>
    bool IsInView(uint characterId) => spawnCharacters.TryGetValue(characterId, out var character)
        && mapCamera.ToViewport(character.Object.WorldPosition + new Vector3(0, character.Size.Y * HeadShare * Display.UnitScale, 0))
            is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
}
