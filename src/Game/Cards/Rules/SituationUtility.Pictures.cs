using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Cards;

public enum SituationAttribute { Happy, Cool, Powerful, Pure }

/// <summary>The pictures and signs that stand for a card's rarity, attribute and member.</summary>
partial class SituationUtility
{
    public const string SPRITE_NAME_ICON_RARITY_STAR = "icon_rarity_yellow";
    public const string SPRITE_NAME_ICON_RARITY_RAINBOW = "icon_rarity_rainbow";

    static readonly Dictionary<string, SituationAttribute> situationAttributes =
        Enum.GetValues<SituationAttribute>().ToDictionary(attribute => attribute.ToString().ToLowerInvariant());

    /// <summary>An attribute that doesn't exist is reported and counts as the first.</summary>
    public static SituationAttribute ConvertToSituationAttributeTypeEnum(string? attribute)
    {
        if (!situationAttributes.TryGetValue(attribute ?? "", out var type))
            Log.Error($"<SituationUtility.GetSituationAttributeType> situation attribute is invalid = {attribute}");
        return type;
    }

    /// <summary>Empty for an attribute that doesn't exist.</summary>
    public static string GetAttributeIconSpriteName(string? masterAttribute) =>
        masterAttribute?.ToLowerInvariant() is { } attribute && situationAttributes.ContainsKey(attribute)
            ? $"icon_attribute_{attribute}"
            : "";

    /// <summary>Empty for an attribute that doesn't exist.</summary>
    public static string AttributeIconOf(MasterCharacterSituation card) => GetAttributeIconSpriteName(AttributeOf(card));

    public static Color ColourOf(MasterCharacterSituation card) => Palette.OfAttribute(AttributeOf(card) ?? "");

    /// <summary>The name of both the small and the large frame; none for a rarity or an attribute that doesn't exist.</summary>
    public static string? FrameOf(MasterCharacterSituation card) => card.rarity switch
    {
        1 when AttributeIconOf(card) != "" => $"frame_n_{AttributeOf(card)}",
        2 => "frame_r_silver",
        3 => "frame_s_gold",
        4 or 5 => "frame_ss_rainbow",
        _ => null,
    };

    public static string GetRarityStarString(uint rarityIndex) => new('★', (int)rarityIndex);

    public static string GetRarityStarSpriteName(string? trainingStatus) =>
        string.Equals(trainingStatus, nameof(SituationSpecialTrainingStatus.done), StringComparison.OrdinalIgnoreCase)
            ? SPRITE_NAME_ICON_RARITY_RAINBOW
            : SPRITE_NAME_ICON_RARITY_STAR;

    public static string GetCharacterIconSpriteName(uint charaId) => $"icon_character{charaId:D3}";

    public static string ConvertIllustNameToTrainingStatus(string? illust) =>
        string.Equals(illust, nameof(SituationSpecialTrainingResourceStatus.after_training), StringComparison.OrdinalIgnoreCase)
            ? nameof(SituationSpecialTrainingStatus.done)
            : nameof(SituationSpecialTrainingStatus.not_doing);

    /// <summary>Loads the member of an owned card without a ground, in the picture that the player has chosen.</summary>
    public static void LoadSituationPortrait(UITextureLoader loader, uint situationId)
    {
        if (Owned(situationId) is { } owned && DeckUtility.GetMasterSituationData(situationId)?.resourceSetName is { } set)
            loader.Load(AssetBundleNames.GetCharacterResourceSetBundleName(set), $"trim_{owned.illust}");
    }

    static string? AttributeOf(MasterCharacterSituation card) =>
        card.attribute?.ToLowerInvariant() switch { "cute" => "happy", "passion" => "powerful", var name => name };
}
