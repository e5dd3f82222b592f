/*
 * Fills one profile card from either of two sources: the local player's data in UserDataManager,
 * or a RankingUser that the caller passes in. Each setup method writes the parts that only its
 * kind of profile has and then hands rank, title, deck and cards to Show, which fills the shared
 * parts. A deck holds only card ids, so the card list that travels with it decides which slots and
 * which portrait can be drawn.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Home;

/// <summary>A player's card: rank, name, comment, title and main deck. One's own can be edited and has the band ranks, too.</summary>
public sealed partial class UserProfileController : Component
{
    public enum ProfileType { Own, Others }

    const float MemberStep = 160;

    readonly Label rankLabel = Label("Rank", Type.Page.Sized(27).In(Palette.Paper));
    readonly Label nameLabel = Label("Name", Type.Page).AsWritten().ToTheRight().Within(FieldWidth);
    readonly Label commentLabel = Label("Comment", Type.Body).AsWritten().ToTheRight().Within(FieldWidth);
    readonly Sprite rays = Picture("Rays", "rays", 960, 960).Tinted(Palette.Pink.WithAlpha(0.4f));
    readonly Label leaderName = Label("Name", Type.Heading.In(Palette.Paper)).Within(PortraitWidth - 110);
    readonly Label totalStatusLabel = Label("Total", Type.Heading.In(Palette.Pink)).ToTheLeft();
    readonly DeckMemberThumbnailController memberThumbnailController = DeckMemberThumbnailController.Template(MemberStep);
    readonly SceneObject degreeThumbRoot = Group("Title");
    /// <summary>
    /// loadCharacterPortrait uses this without a null check, so it has to be assigned before a
    /// setup whose deck leader is among the cards.
    /// </summary>
    UITextureLoader situationPortrait = null!;

    public void SetupMyProfile()
    {
        var user = UserDataManager.Instance;
        // A player without a main deck gets an empty one, so the steps below have a deck object to
        // work on.
        var deck = DeckUtility.GetMainUserDeck() ?? new();
        Object.GetBelow<ProfileTextEditor>()!.Setup(user.RegistrationInfo?.userName, user.RegistrationInfo?.introduction);
        totalStatusLabel.Text = $"{DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(deck, DeckUtility.PlacedAreaItems):N0}";
        // A band without an entry shows rank 1, as does every band while the map is missing. Each
        // band id needs a row at this path, because the lookups expect to find it.
        foreach (var band in UnreadChapters.BandIds)
            Object.Find($"Column/BandRanks/Band{band}/Rank")!.Get<Label>()!.Text =
                Word("profile_bandRank", user.BandRankMap?.Get(band)?.bandRank ?? 1);
        Show(user.UserInfo!.rank, user.UserInfo.degree, deck, DeckUtility.OwnedCardsOf(deck), SituationDetailViewMode.Default);
    }

    public void SetupOthersProfile(RankingUser rankingUser)
    {
        (nameLabel.Text, commentLabel.Text) = (rankingUser.name ?? "", rankingUser.introduction ?? "");
        // A missing deck or card list becomes an empty one. Without cards the slots stay empty and
        // no portrait is loaded.
        Show(rankingUser.rankLevel, rankingUser.degreeId, rankingUser.userDeck ?? new(), [.. rankingUser.userSituationList ?? []],
            SituationDetailViewMode.OthersProfile);
    }

    static void OnClickEditDegreeButton() => ScreenManager.Instance.PushUIScreen(MenuScreenType.DegreeSelect);

    void Show(uint rank, uint degreeId, UserDeck deck, List<UserSituation> cards, SituationDetailViewMode viewMode)
    {
        rankLabel.Text = $"{rank}";
        loadDeckThumbnail(deck, cards, viewMode);
        // The leader is an id as well, so its portrait needs the matching card in the list.
        if (cards.Find(card => card.situationId == deck.leader) is { } leader)
            loadCharacterPortrait(leader);
        PlayerResourceUtility.CreateDegreeImageBody(degreeId, degreeThumbRoot, ThumbnailSizeType.L)
            .RegisterClickCallback(DegreeDetailDialog.Show, DegreeDetailDialog.Show);
        ScreenManager.Instance.SetBackButtonEventToDefault();
    }

    /// <summary>A slot whose card isn't among the cards stays empty.</summary>
    void loadDeckThumbnail(UserDeck deck, List<UserSituation> cards, SituationDetailViewMode viewMode)
    {
        memberThumbnailController.Init();
        // The slot is the id's place in the deck and doesn't close up over a missing card: with
        // ids 5, 9, 7 and no card 9, card 5 goes to slot 0 and card 7 to slot 2.
        foreach (var (slot, id) in DeckUtility.GetDeckCharacterSituationIdArray(deck).Index())
        {
            if (cards.Find(card => card.situationId == id) is not { } card)
                continue;
            memberThumbnailController.LoadThumbnail(slot, id, card.level, card.illust, card.trainingStatus, ThumbnailSizeType.M,
                pushSituationDetailScreen, pushSituationDetailScreen);

            void pushSituationDetailScreen(CardThumbnail thumbnail)
            {
                // A tap does nothing until the thumbnail has loaded successfully.
                if (thumbnail.Status == LoadStatus.Success)
                    ScreenLayerSituationDetail.Open(card, viewMode);
            }
        }
    }

    void loadCharacterPortrait(UserSituation leader)
    {
        // Both the card's master data and its resource set name are needed. Leaving before the
        // first assignment keeps name, rays and picture from showing different cards.
        if (DeckUtility.GetMasterSituationData(leader.situationId) is not { resourceSetName: { } set } card)
            return;
        var member = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId);
        leaderName.Text = member?.characterName ?? "";
        rays.Color = Palette.OfBand(UserGameDataUtility.PictureNameOf(member?.bandId ?? 0) ?? "").Main.WithAlpha(0.4f);
        situationPortrait.Load(AssetBundleNames.GetCharacterResourceSetBundleName(set),
            AssetBundleNames.GetSituationTrimImageFileNameWithIllust(leader.illust ?? "normal"));
    }
}
