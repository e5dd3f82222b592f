/*
 * Lays out one rarity's section of the rate page: a title, a tray and a line per card. The
 * constructor builds it at once; the caller places Object by its upper edge and moves on by
 * TotalContentSize. GachaMember1LineInfo derives a card's chance from the rarity's rate and the
 * card's weight.
 */
using System.Globalization;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Gacha.GachaDetailContent;

namespace Lanelight.Gacha;

/// <summary>The cards of one rarity, each with its rate. The block hangs from its object's place.</summary>
sealed class GachaMemberRarityInfo
{
    const int TitleHeight = 48, LineHeight = 34;

    /// <param name="rate">Of the whole rarity, in percent.</param>
    public GachaMemberRarityInfo(MasterGacha master, MasterGachaRarityRate rateInfo, float rate)
    {
        var detailList = Array.FindAll(master.details ?? [], card => card.rarityIndex == rateInfo.rarityIndex);
        var lines = detailList.Select((card, i) => GachaMember1LineInfo.Template(card, rateInfo, rate).At(0, -i * LineHeight));
        // The 24 is a margin of 12 above and below the lines. Three cards give 3 * 34 + 24 = 126,
        // and 174 with the title; the first line's centre is then at -48 - 12 - 17 = -77.
        var listHeight = detailList.Length * LineHeight + 24;
        var title = Word("dialog_gachaDetail_member", SituationUtility.GetRarityStarString(rateInfo.rarityIndex));
        TotalContentSize = TitleHeight + listHeight;
        Object = Group($"rariry{rateInfo.rarityIndex}",
            Label("Title", Type.Strong, title).ToTheRight().At(8 - Width / 2, 4 - TitleHeight / 2 - 8),
            Picture("Tray", "tray", Width, listHeight).At(0, -TitleHeight - listHeight / 2f),
            Group("Grid", [.. lines]).At(0, -TitleHeight - 12 - LineHeight / 2));
    }

    public SceneObject Object { get; }

    public int TotalContentSize { get; }
}

/// <summary>One card with its share of its rarity's rate. A featured card stands out.</summary>
static class GachaMember1LineInfo
{
    public static SceneObject Template(MasterGachaDetail detail, MasterGachaRarityRate rateInfo, float rate)
    {
        var card = DeckUtility.GetMasterSituationData(detail.situationId);
        var member = card == null ? null : MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId);
        // A card without master data is logged but keeps its line and rate, so the lines still
        // match the tray's height.
        if (member == null)
            Log.Error($"The gacha {detail.gachaId} offers the unknown card {detail.situationId}");
        var type = detail.pickup ? Type.Strong.In(Palette.Pink) : Type.Row;
        // The member is found through the card, so a member that is not null means that the card
        // is not null either.
        var name = member == null ? "" : $"{member.firstName} {member.lastName} [{card!.prefix}]";
        // The rate is in percent, while the % in the format below multiplies by 100, hence the
        // 0.01. A rate of 3 with weight 50 of 1000 gives 3 / 1000 * 50 * 0.01 = 0.0015, shown as
        // 0.150%.
        var share = rate / rateInfo.weightTotal * detail.weight * 0.01f;
        return Group($"member{detail.situationId}",
            Picture("Icon", SituationUtility.GetAttributeIconSpriteName(card?.attribute), 28, 28).At(36 - Width / 2, 0),
            Label("Name", type, name).AsWritten().ToTheRight().Within(590).At(62 - Width / 2, 0),
            Label("Rate", type, share.ToString("0.000%", CultureInfo.InvariantCulture)).ToTheLeft().Within(110).At(Width / 2 - 24, 0));
    }
}
