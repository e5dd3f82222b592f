using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>What a member wears: the costume that the player chose, else that of their card in the main deck, else their own.</summary>
public static class CostumeUtility
{
    static MasterDataManager Master => MasterDataManager.Instance;

    /// <summary>What the member wears while the player has chosen nothing. One who doesn't exist is reported and has none.</summary>
    public static MasterCostume? GetDefaultCostume(uint characterId, bool includeMainDeck)
    {
        var card = !includeMainDeck ? null : DeckUtility.GetMainDeckCharacterSituationIdArray()
            .Select(DeckUtility.GetMasterSituationData)
            .FirstOrDefault(member => member?.characterId == characterId);
        return Costume(card?.costumeId ?? Master.GetMasterCharacterInfo(characterId)?.defaultCostumeId, $"character {characterId}");
    }

    /// <summary>The name of the member's half-figure; empty when there is none.</summary>
    public static string GetEquipDeformBundleName(uint characterId)
    {
        var worn = Chosen(characterId) is { } chosen
            ? Costume(chosen, $"character {characterId}")
            : GetDefaultCostume(characterId, includeMainDeck: true);
        return worn?.assetBundleName ?? "";
    }

    /// <summary>The name of a card's small figure, in the chosen costume or else in the card's own; empty when there is none.</summary>
    public static string GetEquipSDCharaBundleName(uint situationId)
    {
        var card = DeckUtility.GetMasterSituationData(situationId);
        return Costume(card == null ? null : Chosen(card.characterId) ?? card.costumeId, $"card {situationId}")?.sdResourceName ?? "";
    }

    /// <summary>The name of a card's small figure, or where its costume is missing, of the one that the card itself names.</summary>
    public static string SmallFigureOf(uint situationId) => GetEquipSDCharaBundleName(situationId) is { Length: > 0 } worn
        ? worn
        : DeckUtility.GetMasterSituationData(situationId)?.sdResourceName ?? "";

    public static bool IsEquipCostumeCharacter(uint characterId) => Chosen(characterId) != null;

    /// <summary>Whether the player didn't own it before the last answer that brought costumes.</summary>
    public static bool IsGotNewCostume(uint costumeId) => UserDataManager.Instance.CostumeMapBefore?.IsExist(costumeId) != true;

    /// <summary>Queues the dialog that shows a new costume.</summary>
    public static PresentReceiveSingleDialog EnqueueGetCostumeDialog(uint costumeId, DisplayLayerType? showLayer = null)
    {
        var dialog = Dialogs.Queue<PresentReceiveSingleDialog>(title: "dialog_costume_getTitle", layer: showLayer);
        dialog.ContentsText!.Text = Word("dialog_costume_getMessage");
        dialog.InitFromType(PresentReceiveSingleDialog.UseType.GetCostume,
            new() { resourceType = nameof(GameDefine.ResourceType.costume), resourceId = costumeId, quantity = 1 });
        return dialog;
    }

    static uint? Chosen(uint characterId) => UserDataManager.Instance.Character?.Get(characterId)?.costumeId;

    static MasterCostume? Costume(uint? costumeId, string wearer)
    {
        if (costumeId is { } id && Master.GetMasterCostume(id) is { } costume)
            return costume;
        Log.Error($"There is no costume for the {wearer}");
        return null;
    }
}
