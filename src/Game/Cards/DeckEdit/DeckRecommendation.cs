using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>The player's strongest cards of five different characters, without the boosts of area items.</summary>
public static class DeckRecommendation
{
    /// <summary>The request for such a deck, yet without a name, led by its best card. None for a player without cards.</summary>
    /// <param name="bandId">The cards of this band come before all others; 0 prefers none.</param>
    public static EditUserDeckRequest? For(uint bandId)
    {
        var rows =
            Rows().OrderByDescending(row => row.masterCharacterInfo?.bandId == bandId).ThenByDescending(row => row.paramSum).ToList();
        if (rows.Count == 0)
            return null;
        HashSet<uint> picked = [];
        uint Pick() => pickUserSituationWithoutDuplication(rows, picked);
        return new() { leader = Pick(), member1 = Pick(), member2 = Pick(), member3 = Pick(), member4 = Pick() };
    }

    static IEnumerable<SortSituation> Rows() =>
        from owned in UserDataManager.Instance.Situation?.entries?.Values.AsEnumerable() ?? []
        let card = DeckUtility.GetMasterSituationData(owned.situationId)
        where card != null
        let member = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)
        select new SortSituation(owned, card) { masterCharacterInfo = member };

    /// <summary>The first card whose character hasn't been picked yet, or 0.</summary>
    static uint pickUserSituationWithoutDuplication(List<SortSituation> rows, HashSet<uint> pickedCharacterIds)
    {
        if (rows.Find(row => pickedCharacterIds.Add(row.masterCharacterSituation.characterId)) is { } first)
            return first.userSituation.situationId;
        Log.Error("The player has no cards of five different members to recommend");
        return 0;
    }
}

/// <summary>Asks which band a recommended deck is to be made of, and offers the same answer next time.</summary>
public sealed class DeckRecommendManager : Component
{
    Action<int>? onClickDeckRecommendButtonCallback;
    int cachedBandId;

    public void RegisterCallbackOnClickDeckRecommendButton(Action<int> callback) => onClickDeckRecommendButtonCallback = callback;

    public void OnClickDeckRecommendButton()
    {
        DeckRecommendDialog dialog = null!;
        dialog = Dialogs.Show<DeckRecommendDialog>(() =>
        {
            cachedBandId = dialog.GetCheckedBandRadioButtonIndex();
            onClickDeckRecommendButtonCallback?.Invoke(cachedBandId);
        });
        dialog.InitBandRadioButton(cachedBandId);
    }
}

/// <summary>A radio button for each band, at the index of its id; the first one prefers none.</summary>
public sealed class DeckRecommendDialog : SelectableCommonDialog, ITemplate
{
    public required VaskUIRadioButtonManager BandRadioButtonManager { get; init; }

    public static new SceneObject Template()
    {
        var choice = RadioGroup("Bands", 2, 260).At(-210, 14);
        var hint = Label("Hint", Type.Row.In(Palette.Ink2), Word("dialog_deckRecommend_message")).Within(560, 2).At(0, 90);
        return Window(new DeckRecommendDialog { BandRadioButtonManager = choice }, DialogSize.M, "dialog_deckRecommend_title",
            Group("Contents", hint, choice));
    }

    public void InitBandRadioButton(int bandId)
    {
        var bands = Enum.GetValues<GameDefine.BandIdName>().Select(id => MasterDataManager.Instance.GetMasterBand((uint)id)?.bandName);
        BandRadioButtonManager.RadioButtonNameList = [Word("dialog_deckRecommend_anyBand"), .. bands.OfType<string>()];
        BandRadioButtonManager.Init(null);
        BandRadioButtonManager.Check(bandId);
    }

    public int GetCheckedBandRadioButtonIndex() => BandRadioButtonManager.GetCheckedRadioButtonIndex();

    protected override void OnPressOKButton() => CloseThen(onPressOK);
}
