using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>What a member is in a menu: who it is, the model of what they wear, and the lines that the player has of them.</summary>
sealed record MenuRole(uint CharacterId, string ModelKey, MenuRole.Line[] Lines)
{
    public const string FallbackKey = "001_casual";

    /// <summary>Before any member was chosen.</summary>
    public static readonly MenuRole Nobody = new(0, FallbackKey, []);

    /// <summary>For a player whose lines can't be found.</summary>
    public static MenuRole Fallback => new(1, FallbackKey, [new(Word("costumeViewer_greeting"), null, "idle01", null)]);

    static MasterDataManager Master => MasterDataManager.Instance;

    /// <param name="characterId">0 for any of the members who have lines there.</param>
    /// <returns>None when the player has no line in the category.</returns>
    /// <exception cref="KeyNotFoundException">The tables lack a line, or the member has nothing to wear.</exception>
    public static MenuRole? OfCategory(string categoryName, uint characterId)
    {
        if (UserDataManager.Instance.CommonsLookMap?.Get(categoryName)?.entries is not { Length: > 0 } owned ||
            Master.GetMasterCommonsLookMap() is not { } table)
            return null;
        var all = Array.ConvertAll(owned, look =>
            table.Get(look.lookId) ?? throw new KeyNotFoundException($"There is no line {look.lookId}"));
        uint[] speakers = [.. all.Select(look => look.characterId).Distinct()];
        var speaker = characterId != 0 ? characterId : speakers[Random.Shared.Next(speakers.Length)];
        return new(speaker, WornKey(speaker), [.. all.Where(look => look.characterId == speaker).Select(Line.Of)]);
    }

    /// <exception cref="KeyNotFoundException">The tables lack a line, or the member has nothing to wear.</exception>
    public static MenuRole OfProfile(uint characterId)
    {
        var owned = UserDataManager.Instance.CharacterProfileLookMap?.Get(characterId)?.entries ?? [];
        return new(characterId, WornKey(characterId), [.. owned.Select(each => Master.GetMasterCharacterProfileLook(each.lookId) is { } look
            ? new Line(look.serif, look.voice, look.motion, look.expression)
            : throw new KeyNotFoundException($"There is no profile line {each.lookId}"))]);
    }

    static string WornKey(uint characterId) => CostumeUtility.GetEquipDeformBundleName(characterId) is { Length: > 0 } key
        ? key
        : throw new KeyNotFoundException($"Character {characterId} has nothing to wear");

    public sealed record Line(string? Serif, string? Voice, string? Motion, string? Expression)
    {
        public static Line Of(MasterCommonsLook look) => new(look.serif, look.voice, look.motion, look.expression);
    }
}
