using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>
/// A member card as lists, decks and results show it: its face in the frame of its rarity, stars, attribute and one value.
/// Call a set-up, <see cref="SetCardInfo"/>, a value's setter and <see cref="LoadThumbnail"/>; again for another card.
/// </summary>
public sealed partial class CardThumbnail : ThumbnailBase<CardThumbnail>, IDynamicScrollEntryView, ITemplate
{
    string illustStatus = "";
    StoryEventEffectBase? storyEventCharaEffect;
    StoryEventEffectBase? storyEventAttributeEffect;

    public uint SituationId { get; private set; }

    public uint CharacterId { get; private set; }

    /// <summary>Also says whether the skill level shows.</summary>
    public bool IsShowLevel { get; set; } = true;

    public bool IsShowRarity { get; set; } = true;

    public bool IsShowAttribute { get; set; } = true;

    public bool IsNew { get => NewIcon.Active; set => NewIcon.Active = value; }

    /// <summary>Cards in the waiting room show a count and no value.</summary>
    public bool IsWaitingRoomMode
    {
        get;
        set
        {
            field = value;
            ValueLabel.Object.Active = false;
        }
    }

    public void Setup(uint situationId, uint characterId, string? illustStatus,
        Action<CardThumbnail>? onClick = null, Action<CardThumbnail>? onLongTap = null)
    {
        (SituationId, CharacterId) = (situationId, characterId);
        this.illustStatus = illustStatus ?? nameof(SituationSpecialTrainingResourceStatus.normal);
        RegisterClickCallback(onClick, onLongTap);
    }

    /// <summary>The whole set-up of a thumbnail that only shows a card: without its level, and without taking taps.</summary>
    public void ShowPlain(UserSituation card, ThumbnailSizeType size)
    {
        IsShowLevel = false;
        Setup(card.situationId, DeckUtility.GetMasterSituationData(card.situationId)?.characterId ?? 0, card.illust);
        SetCardInfo(card.situationId, card.trainingStatus);
        SetThumbnailSize(size);
        LoadThumbnail();
        DisableCollider();
    }

    /// <summary>Frame, stars and attribute. The stars of a card that had its special training shine in all colours.</summary>
    public void SetCardInfo(uint masterSituationId, string? trainingStatus)
    {
        SituationId = masterSituationId;
        if (DeckUtility.GetMasterSituationData(masterSituationId) is not { } card)
        {
            Log.Error($"There is no card {masterSituationId}");
            HideThumbnail();
            return;
        }

        Face.Active = true;
        Leaning?.Show(card);
        NameLabel?.Text = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)?.firstName ?? "";
        if (SituationUtility.FrameOf(card) is { } frame)
            FrameSprite.Image = Art.Image(frame);
        AttributeSprite.Image = IsShowAttribute ? Art.Image(SituationUtility.AttributeIconOf(card)) : null;
        var star = Art.Image(SituationUtility.GetRarityStarSpriteName(trainingStatus));
        foreach (var (i, sprite) in RarityStars.Index())
            (sprite.Image, sprite.Object.Active) = (star, IsShowRarity && i < card.rarity);
        if (!IsShowLevel)
            ValueLabel.Object.Active = false;
    }

    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) => LoadPicture(
        Leaning != null
            ? AssetBundleNames.GetCharacterCardBustBundleName()
            : AssetBundleNames.GetCharacterCardThumbnailBundleName(SituationId),
        AssetBundleNames.GetCharacterCardThumbnailFileNameWithIllustStatus(
            DeckUtility.GetMasterSituationData(SituationId)?.resourceSetName ?? "", illustStatus),
        onFinish);

    public void SetLevel(uint level) => ShowValue(IsShowLevel, Word("word_lv") + level);

    public void SetSkillLevel(uint skillLevel) => ShowValue(IsShowLevel, Word("card_skillLevel", skillLevel));

    /// <summary>Whatever the list is sorted by.</summary>
    public void SetSortValue(int value) => ShowValue(true, $"{value:N0}");

    /// <summary>Seen once the owner shows <see cref="CountValueContainer"/>.</summary>
    public void SetCount(long value) => CountValueLabel.Text = Word("word_countNum", value);

    public void SetSameMemberBonusBalloon(bool flag) => SameMemberBonus.Active = flag;

    public override void HideThumbnail()
    {
        base.HideThumbnail();
        Leaning?.Show(null);
        Face.Active = ValueLabel.Object.Active = false;
        StopStoryEventCharaEffect();
        StopStoryEventAttributeEffect();
    }

    public void ResetThumbnail()
    {
        (SituationId, CharacterId) = (0, 0);
        HideThumbnail();
    }

    /// <summary>Makes the two glows that tell of an event's bonuses; they rest until they are played.</summary>
    public void AddStoryEventEffect()
    {
        storyEventCharaEffect ??= StoryEventCharaThumbEffect.InstantiateObject(StoryEventEffectContainer);
        storyEventAttributeEffect ??= StoryEventAttributeThumbEffect.InstantiateObject(StoryEventEffectContainer);
    }

    public void PlayStoryEventCharaEffect(float normalizeTime) => storyEventCharaEffect?.Play(normalizeTime);

    public void PlayStoryEventAttributeEffect(float normalizeTime) => storyEventAttributeEffect?.Play(normalizeTime);

    public void StopStoryEventCharaEffect() => storyEventCharaEffect?.Stop();

    public void StopStoryEventAttributeEffect() => storyEventAttributeEffect?.Stop();

    public Widget GetUIWidget() => Texture;

    void ShowValue(bool isShown, string text) => (ValueLabel.Object.Active, ValueLabel.Text) = (isShown && !IsWaitingRoomMode, text);

    sealed class Kind : IResourceKind
    {
        public ResourceType Type => ResourceType.situation;

        public ThumbnailBase CreateThumbnail(uint resourceId, uint quantity, SceneObject parent)
        {
            var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(parent, $"Situation:{resourceId}");
            var card = SituationUtility.GetExchangeItemInfoModeUserSituation(resourceId);
            thumbnail.IsShowLevel = false;
            thumbnail.Setup(resourceId, DeckUtility.GetMasterSituationData(resourceId)?.characterId ?? 0, card.illust);
            thumbnail.SetCardInfo(resourceId, card.trainingStatus);
            return thumbnail;
        }

        public ThumbnailBase CreateCard(uint resourceId, SceneObject parent)
        {
            var card = LeaningTemplate($"Situation:{resourceId}", 200, 240);
            parent.AddChild(card);
            card.ShowPlain(SituationUtility.GetExchangeItemInfoModeUserSituation(resourceId), ThumbnailSizeType.L);
            return card;
        }

        /// <summary>A dialog would cover the card's screen, so from there the card is told of in another dialog.</summary>
        public void Tap(uint resourceId, SceneObject thumbnail)
        {
            if (thumbnail.GetAbove<AbstractDialog>() == null
                && ScreenManager.Instance?.IsRegistered(MenuScreenType.SituationDetail) == true)
                ScreenLayerSituationDetail.Open(SituationUtility.GetExchangeItemInfoModeUserSituation(resourceId),
                    SituationDetailViewMode.ItemInfo);
            else
                PlayerResourceUtility.ShowDetails(Type, resourceId, thumbnail);
        }
    }
}
