using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Cards;

/// <summary>What a special training makes of a card, and what it costs: the part that the list's rows and the dialog share.</summary>
public sealed class SpecialTrainingOffer : Component
{
    readonly CardThumbnail after = CardThumbnail.Template().Get<CardThumbnail>()!;
    readonly SceneObject materials = Group("Materials");

    public CardThumbnail Before { get; } = CardThumbnail.Template().Get<CardThumbnail>()!;

    /// <summary>From the middle of one material to that of the next.</summary>
    public required float MaterialStep { get; init; }

    /// <summary>The two thumbnails around its place, 310 wide; the first material stands at the given place.</summary>
    public static SpecialTrainingOffer Template(float materialX, float materialY, float materialStep)
    {
        var offer = new SpecialTrainingOffer { MaterialStep = materialStep };
        return Group("Offer",
            Group("Before", offer.Before).At(-91, 0),
            Picture("Arrow", "icon_font_triangle_pink", 28, 28),
            Group("After", offer.after).At(91, 0),
            offer.materials.At(materialX, materialY)).Put(offer);
    }

    /// <summary>To be called once. Returns whether the player holds all the materials.</summary>
    public bool Show(UserSituation card)
    {
        Before.ShowPlain(card, ThumbnailSizeType.M);
        Before.IsShowLevel = true;
        Before.SetLevel(card.level);
        after.ShowPlain(new()
        {
            situationId = card.situationId,
            trainingStatus = nameof(SituationSpecialTrainingStatus.done),
            illust = nameof(SituationSpecialTrainingResourceStatus.after_training),
        }, ThumbnailSizeType.M);

        var costs = DeckUtility.GetMasterSituationData(card.situationId)?.training?.costs?.entries ?? [];
        foreach (var (i, cost) in costs.Index())
        {
            var material = ThumbnailFactory.Instantiate<MaterialThumbnail>(materials, $"material_{i}").At(MaterialStep * i, 0);
            material.Setup(cost.resourceId);
            material.RegisterClickCallback(showItemDetail, showItemDetail);
            material.SetQuantity(Held(cost), cost.quantity);
            material.SetThumbnailSize(ThumbnailSizeType.SM);
            material.LoadThumbnail();
            material.AddDragScrollView();
        }
        return costs.All(cost => Held(cost) >= cost.quantity);
    }

    public static string LevelLimitText(MasterCharacterSituation card) =>
        Word("specialTraining_levelLimit", card.levelLimit, card.levelLimit + card.training?.trainingLevelLimit);

    static void showItemDetail(MaterialThumbnail material) =>
        PlayerResourceUtility.ShowDetails(GameDefine.ResourceType.item, material.Master?.itemId ?? 0, material.Object);

    static uint Held(PlayerResource cost) => UserDataManager.Instance.GetItemQuantity(cost.resourceId);
}
