/*
 * Builds a sheet of drops off the right edge, slides it in, pops its boxes and counts the amounts
 * up to their boosted values. Init comes first, because InstantiateThumbnail divides by the ratio
 * it stores; Show then lays out the things, and OpenBox and ToMultiplyLiveBoostRatio run routines
 * that report through their callbacks. The list of thumbnails lasts until the next
 * InstantiateThumbnail, as the multiplying needs it after the boxes are gone.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>
/// What a play has dropped: the coins, and each other thing in a box that pops open. Amounts first show without the boosts' rate.
/// </summary>
public sealed class LiveResultDropItem : Component, ITemplate
{
    const float DROP_ITEM_INITIALIZE_POSITION_X = 1400, SHOW_ANIMATION_DURATION = 0.3f;
    /// <summary>
    /// The first three are seconds; the last is a share of BETWEEN_MIN_TO_MAX, at which the box
    /// vanishes.
    /// </summary>
    const float BETWEEN_START_TO_MIN = 0.12f, BETWEEN_MIN_TO_MAX = 0.22f, BETWEEN_FROM_MAX = 0.1f, BETWEEN_FROM_MAX_OPEN_BOX_RATE = 0.4f;
    const float MIN_SIZE = 0.4f, MAX_SIZE = 0.7f, RestSize = 0.6f;

    readonly List<ThumbnailBase> thumbs = [];
    /// <summary>
    /// Filled in step with thumbs, each box being a child of its thumbnail, but emptied earlier by
    /// deleteBox.
    /// </summary>
    readonly List<Sprite> boxList = [];
    readonly CountSound countUpSe = new();
    /// <summary>
    /// Stays 1 without boosts, so that dividing by it and multiplying by it later both leave the
    /// amounts as they are.
    /// </summary>
    uint liveBoostRatio = 1;

    public required Grid DropGrid { get; init; }
    public required LabelNumber CoinLabelNumber { get; init; }

    public static SceneObject Template()
    {
        var drops = new LiveResultDropItem
        {
            DropGrid = Group("Grid").Put(new Grid { CellWidth = 118, CellHeight = 112, CellsPerLine = 3 }),
            CoinLabelNumber = Number("Coins", Type.Page).At(204, 128),
        };
        drops.CoinLabelNumber.Label.ToTheLeft();
        var plate = Plate("Plate", SheetWidth, 338).At(SheetX, -90).Object.AddChildren(
            Label("Caption", Type.Strong.Sized(19).In(Palette.Ink2), Word("result_drops")).ToTheRight().At(-204, 128),
            Picture("Coin", "icon_money_middle").At(56, 128),
            drops.CoinLabelNumber,
            Fill("Line", Palette.Line, 408, 2).At(0, 94),
            Group("Things", drops.DropGrid).At(0, -36).Sized(1.08f));
        return Group("DropItem", plate).At(DROP_ITEM_INITIALIZE_POSITION_X, 0).Add(new Panel()).Add(drops);
    }

    /// <summary>
    /// Also puts the sheet back outside, so that Show has a way to slide.
    /// </summary>
    public void Init(LiveResultTransferData record) =>
        (Object.X, liveBoostRatio) = (DROP_ITEM_INITIALIZE_POSITION_X, record.HasUsedLiveBoost ? record.LbBonus : 1);

    /// <param name="clearRank">Chooses the boxes' wrapping.</param>
    public void InstantiateThumbnail(PlayerResourceList? drops, LiveClearRank clearRank)
    {
        DropGrid.Object.DestroyChildren();
        thumbs.Clear();
        boxList.Clear();
        var coins = 0L;
        // A missing list counts as an empty one, which shows 0 coins and no boxes. Resource types
        // that neither branch names are passed over.
        foreach (var drop in drops?.entries ?? [])
        {
            var type = MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(drop.resourceType);
            if (type == ResourceType.coin)
                coins += drop.quantity;
            else if (type is ResourceType.star or ResourceType.paid_star or ResourceType.practice_ticket or ResourceType.item
                or ResourceType.situation)
                AddBoxed(type, drop, clearRank);
        }
        // The amounts arrive with the boosts already in them, so the rate is taken out here and
        // put back by multiply: 1500 coins at a ratio of 3 first show as 500, then count up to
        // 1500.
        CoinLabelNumber.SetNumber(coins / liveBoostRatio);
    }

    /// <summary>Slides in from the right.</summary>
    public void Show(Action onFinishShowCallback)
    {
        LayOut();
        Object.MoveTo(new(0, Object.Y, 0), SHOW_ANIMATION_DURATION, Ease.SmallBackOut).Then(onFinishShowCallback);
    }

    public void OpenBox(Action func) => StartRoutine(openBoxes(func));

    /// <summary>Counts the amounts up to what the boosts have made of them.</summary>
    public void ToMultiplyLiveBoostRatio(Action func) => StartRoutine(multiply(func));

    /// <summary>
    /// For use after OpenBox has called back: openBoxes walks this list, and emptying it during
    /// that walk would make the enumeration throw.
    /// </summary>
    public void deleteBox()
    {
        boxList.ForEach(static box => box.Object.Destroy());
        boxList.Clear();
    }

    /// <summary>
    /// A routine cut short by this may not reach its release of the sound, so the sound is ended
    /// here.
    /// </summary>
    protected override void OnDisable() => countUpSe.Silence();

    void AddBoxed(ResourceType type, PlayerResource drop, LiveClearRank rank)
    {
        const ThumbnailBase.ThumbnailSizeType Size = ThumbnailBase.ThumbnailSizeType.SM;
        // A resource without a thumbnail gets no box either, which keeps the two lists in step.
        if (PlayerResourceUtility.CreateThumbnail(type, drop.resourceId, drop.quantity / liveBoostRatio, DropGrid, Size) is not { } thumb)
            return;
        thumb.Object.Name = type switch
        {
            ResourceType.item => $"Item:{drop.resourceId}",
            ResourceType.situation => $"Situation:{drop.resourceId}",
            _ => $"Common:{type}",
        };
        thumb.DisableCollider();
        thumbs.Add(thumb);

        var box = PlayPicture("Box", "ResultAtlas", $"box_{rank.Letter()}");
        box.Depth = 100;
        thumb.Object.AddChild(box);
        boxList.Add(box);
    }

    /// <summary>In rows that are each centred; four things make a square.</summary>
    void LayOut()
    {
        DropGrid.CellsPerLine = thumbs.Count == 4 ? 2 : 3;
        DropGrid.Reposition();
        // The grid sets cells out from its origin, so it is raised by half its extent and each row
        // is moved left by half its own. Seven things make rows of 3, 3 and 1: the grid goes up by
        // (3 - 1) * 112 / 2 = 112, the full rows go left by 118 and the last row stays.
        var rows = thumbs.Chunk(DropGrid.CellsPerLine).ToList();
        DropGrid.Object.Y = (rows.Count - 1) * DropGrid.CellHeight / 2;
        // Off before the rows are shifted, so that the grid doesn't arrange them again and undo
        // the centring.
        DropGrid.Enabled = false;
        foreach (var row in rows)
            foreach (var thumb in row)
                thumb.Object.X -= (row.Length - 1) * DropGrid.CellWidth / 2;
    }

    IEnumerator openBoxes(Action func)
    {
        foreach (var box in boxList)
        {
            yield return Wait.Seconds(0.07f);
            // Started without waiting for it to end, so the pops overlap.
            StartRoutine(open(box));
            yield return null;
        }
        // Clearing the image is the last thing that open does, so a box without one has been
        // opened. With no boxes at all this passes straight on to the half second's pause.
        while (boxList.Exists(static box => box.Image != null))
            yield return null;
        yield return Wait.Seconds(0.5f);
        func();
    }

    IEnumerator open(Sprite box)
    {
        // AddBoxed hung the box on its thumbnail, so scaling the thumbnail carries both.
        var thumb = box.Object.Parent!;
        SoundManager.Instance.PlaySEOneShot("SE_RESULT_REWARD");
        thumb.ScaleTo(MIN_SIZE, BETWEEN_START_TO_MIN, Ease.QuadInOut).Named("Pop");
        yield return Wait.Seconds(BETWEEN_START_TO_MIN);
        WidgetUtil.InstantiateTemplate(OpenEffect, Object, "DropOpenEffect").WorldPosition = thumb.WorldPosition;
        thumb.ScaleTo(MAX_SIZE, BETWEEN_MIN_TO_MAX, Ease.QuadOut).Named("Pop")
            .Then(() => thumb.ScaleTo(RestSize, BETWEEN_FROM_MAX, Ease.QuadIn));
        // The box goes 0.22 * 0.4 = 0.088 seconds into the growth, while the thumbnail is still
        // swelling; the routine doesn't wait for it to settle at RestSize.
        yield return Wait.Seconds(BETWEEN_MIN_TO_MAX * BETWEEN_FROM_MAX_OPEN_BOX_RATE);
        box.Image = null;
    }

    IEnumerator multiply(Action func)
    {
        countUpSe.Hold();
        // The coins' count gives back its own hold of the sound when it ends; the things below
        // take a second one, released after the last of them.
        CoinLabelNumber.SetNumber(CoinLabelNumber.Number * liveBoostRatio, LabelNumber.TargetMode.Leap, 0.5f, countUpSe.Release);
        yield return Wait.Seconds(1);
        countUpSe.Hold();
        foreach (var thumb in thumbs)
        {
            // A thumbnail of another kind keeps its amount, yet still takes its tenth of a second.
            if (thumb is CommonItemThumbnail common)
                Multiply(common);
            else if (thumb is MaterialThumbnail material)
                Multiply(material);
            yield return Wait.Seconds(0.1f);
        }
        countUpSe.Release();
        func();
    }

    /// <summary>
    /// CountedThumbnail is generic over the thumbnail's own type, so the caller has to test for
    /// each concrete type first. Quantity still holds the amount that AddBoxed divided.
    /// </summary>
    void Multiply<T>(T thumb) where T : CountedThumbnail<T>
    {
        thumb.SetAnimationQuantityLabel();
        thumb.SetCountUpAnimationQuantityLabel(thumb.Quantity * liveBoostRatio);
    }

    static SceneObject OpenEffect() => Group("DropOpenEffect").Add(new DeleteOnTime { AliveTime = 1 }).Add(new ParticleSystem
    {
        Image = Art.Image("spark"),
        Burst = 12,
        Lifetime = (0.3f, 0.55f),
        Distance = (24, 40),
        Speed = (110, 220),
        Gravity = new Vector2(0, -160),
        Size = (16, 32),
        StartColor = Palette.Sun,
        SizeOverLife = [(0, 1), (1, 0)],
    });
}
