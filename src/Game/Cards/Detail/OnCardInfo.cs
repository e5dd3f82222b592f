using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>What lies over a card's large picture: the frame of its rarity, its stars and its attribute.</summary>
public sealed class OnCardInfo : Component, ITemplate
{
    /// <summary>The size that cards are drawn in; scale the object for another.</summary>
    public const float Width = 1334, Height = 1002;

    /// <summary>A picture that is this much smaller on each side has its corners hidden by the frame.</summary>
    public const float Inset = 11;

    const string frameBasePath = "Images/CardFrame/";

    public required Image FrameTexture { get; init; }

    public required Sprite AttributeSprite { get; init; }

    public required Sprite[] RarityStarArray { get; init; }

    public static SceneObject Template()
    {
        var info = new OnCardInfo
        {
            FrameTexture = Group("Frame").Put(new Image { Width = Width, Height = Height }),
            AttributeSprite = Picture("Attribute", "icon_attribute_happy", 104, 104).At(574, 408),
            RarityStarArray = [.. Enumerable.Range(0, 5).Select(i =>
                Picture($"Star{i}", "icon_rarity_yellow", 72, 72).At(-590, -424 + 74 * i))],
        };
        return Group(nameof(OnCardInfo), [info.FrameTexture, info.AttributeSprite, .. info.RarityStarArray.Select(star => star.Object)])
            .Add(new Panel()).Add(info);
    }

    /// <summary>Decodes a card's frame beside the main thread, so that a later <see cref="SetInfo"/> costs nothing.</summary>
    public static void Prepare(MasterCharacterSituation card)
    {
        if (SituationUtility.FrameOf(card) is { } frame)
            Art.Texture(frameBasePath + frame);
    }

    public void SetInfo(uint masterSituationId, UserSituation userSituation)
    {
        if (DeckUtility.GetMasterSituationData(masterSituationId) is not { } card)
            return;
        if (SituationUtility.FrameOf(card) is { } frame)
            FrameTexture.Texture = Art.Texture(frameBasePath + frame);
        AttributeSprite.Image = Art.Image(SituationUtility.AttributeIconOf(card));
        var star = Art.Image(SituationUtility.GetRarityStarSpriteName(userSituation.trainingStatus));
        foreach (var (i, sprite) in RarityStarArray.Index())
            (sprite.Image, sprite.Object.Active) = (star, i < card.rarity);
    }

    public void Fade(float duration, float delay, float fromAlpha, float toAlpha)
    {
        Get<Panel>()!.Alpha = fromAlpha;
        Object.FadeTo(toAlpha, duration, Ease.Linear).After(delay).Named("Fade");
    }

    public void UnloadResouce() => FrameTexture.Texture = null;
}
