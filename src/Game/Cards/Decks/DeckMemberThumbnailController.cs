using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A deck's five cards side by side, in the order of the stage. An empty slot is a dashed frame, and can be tapped too.</summary>
public sealed class DeckMemberThumbnailController : Component
{
    public required CardThumbnail[] MemberThumbnailArray { get; init; }

    /// <summary>The row around its object's place, with <paramref name="step"/> from middle to middle.</summary>
    public static DeckMemberThumbnailController Template(float step, ThumbnailSizeType size = ThumbnailSizeType.M)
    {
        var thumbnails = DeckUtility.StageOrder.Select((slot, index) =>
        {
            var thumbnail = CardThumbnail.Template().AddChild(Picture("Empty", "frame_empty")).Get<CardThumbnail>()!;
            thumbnail.Object.Name = slot.ToString();
            thumbnail.SetThumbnailSize(size);
            if (slot == DeckMemberType.Leader)
                thumbnail.Object.AddChild(CardThumbnail.Tag("LeaderMark", "card_leader").At(-38, 80).Sized(1.2f));
            return thumbnail.At(step * (index - 2), 0);
        }).ToArray();
        return Group("Members", [.. thumbnails.Select(thumbnail => thumbnail.Object)])
            .Put(new DeckMemberThumbnailController { MemberThumbnailArray = thumbnails });
    }

    /// <summary>The row as leaning cards, 1,100 by 336 in size M; the leader's is the largest.</summary>
    public static DeckMemberThumbnailController LeaningTemplate()
    {
        var thumbnails = DeckUtility.StageOrder.Select(slot => CardThumbnail.LeaningTemplate(slot.ToString(), 196, 292)).ToArray();
        var places = thumbnails.Select((thumbnail, index) =>
        {
            var side = index - 2;
            thumbnail.SetThumbnailSize(ThumbnailSizeType.M);
            thumbnail.Object.AddChild(Picture("Empty", "thin_plus", 56, 56).Tinted(Palette.Paper));
            if (side == 0)
                thumbnail.Object.AddChild(CardThumbnail.Tag("LeaderMark", "card_leader", 66).At(72, 144));
            return Group($"Place{index}", thumbnail).At(212 * side + 15 * Math.Sign(side), 0).Sized(side == 0 ? 1.4375f : 1.25f);
        });
        return Group("Members", [.. places]).Put(new DeckMemberThumbnailController { MemberThumbnailArray = thumbnails });
    }

    /// <summary>Empties the row. The callbacks hear of empty slots, too, as thumbnails with the card id 0.</summary>
    public void Init(Action<CardThumbnail>? onClick = null, Action<CardThumbnail>? onLongTap = null)
    {
        HideThumbnailAll();
        foreach (var thumbnail in MemberThumbnailArray)
            thumbnail.RegisterClickCallback(onClick, onLongTap);
    }

    /// <summary>Shows one of the player's own cards; for any other the slot is empty.</summary>
    public void LoadThumbnail(int index, uint situationId, ThumbnailSizeType sizeType, Action<CardThumbnail>? onClick,
        Action<CardThumbnail>? onLongTap)
    {
        if (DeckUtility.GetUserSituationData(situationId) is { } card)
            LoadThumbnail(index, situationId, card.level, card.illust, card.trainingStatus, sizeType, onClick, onLongTap);
        else
            HideThumbnail(index);
    }

    /// <summary>Shows anybody's card.</summary>
    public CardThumbnail LoadThumbnail(int index, uint situationId, uint level, string? illust, string? trainingStatus,
        ThumbnailSizeType sizeType, Action<CardThumbnail>? onClick, Action<CardThumbnail>? onLongTap)
    {
        var thumbnail = MemberThumbnailArray[index];
        thumbnail.Object.Child("Empty")!.Active = false;
        thumbnail.Setup(situationId, DeckUtility.GetMasterSituationData(situationId)?.characterId ?? 0, illust, onClick, onLongTap);
        thumbnail.SetCardInfo(situationId, trainingStatus);
        thumbnail.SetLevel(level);
        thumbnail.SetThumbnailSize(sizeType);
        thumbnail.LoadThumbnail();
        return thumbnail;
    }

    public DeckMemberType GetThumbnailMemberType(CardThumbnail thumbnail) =>
        Array.IndexOf(MemberThumbnailArray, thumbnail) is var index and >= 0 ? DeckUtility.StageOrder[index] : DeckMemberType.Invalid;

    public void HideThumbnail(int index)
    {
        MemberThumbnailArray[index].ResetThumbnail();
        MemberThumbnailArray[index].Object.Child("Empty")!.Active = true;
    }

    public void HideThumbnailAll()
    {
        for (var index = 0; index < MemberThumbnailArray.Length; index++)
            HideThumbnail(index);
    }
}
