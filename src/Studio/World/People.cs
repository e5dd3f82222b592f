/*
 * Fills the master data about bands, characters, costumes, spoken lines and bonds. AddTo hands
 * each table to a converter that copies the row and then derives what the table leaves out, such
 * as names of assets, voices, constellations and effect ids. Several ids are composed of others: a
 * costume id contains its character, and an effect id its bond and level. Code that builds or
 * splits such ids must keep to the same arithmetic. Rows that break a rule raise a fault on the
 * entry instead of being skipped.
 */
using System.Globalization;
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>The bands, who plays in them, what they wear, say and mean to each other.</summary>
static class People
{
    public static void AddTo(SuiteMasterGetResponse master, Tables tables)
    {
        master.masterCharacterInfoMap = new() { entries = tables.ById("characters", row => row.characterId, Character) };
        master.masterBandMap = new() { entries = tables.ById("bands", row => row.bandId, Band) };
        // Player.RankWith reads this curve to turn experience into a band rank, so the step
        // numbers serve as ranks there.
        master.masterBandExpTableMap = new()
        {
            entries = Curve.Of(tables, "band")
                .ToOrdered(step => step.Number, step => new MasterBandExpTable { level = step.Number, exp = step.Exp }),
        };
        master.masterCostumeMap = new() { entries = tables.ById("costumes", row => row.costumeId, Costume) };
        master.masterCommonsLookMap = new() { entries = tables.ById("menu_lines", row => row.lookId, MenuLine) };
        master.masterCharacterProfileLookMap = new()
        {
            entries = tables.ById("profile_lines", row => row.characterProfileLookId, ProfileLine),
        };
        master.masterBondsMap = new() { entries = tables.ById("bonds", row => row.bondsId, Bond) };
        // One bond row gives several effects, hence SelectMany. Bond calls BondEffects as well, so
        // the ids in its levels match the keys of this map.
        master.masterBondsEffectMap = new()
        {
            entries = tables["bonds"].SelectMany(BondEffects).ToOrdered(row => row.bondsEffectId, row => row),
        };
    }

    /// <summary>Clothes are numbered by who wears them.</summary>
    public static uint CostumeOf(uint character, uint number) => (character * 10) + number;

    static MasterCharacterInfo Character(Entry entry)
    {
        var character = entry.As<MasterCharacterInfo>(
            "part", "characterVoice", "school", "schoolYear", "birthday", "favoriteFood", "hatedFood", "hobby", "selfIntroduction");
        character.characterName = $"{character.firstName} {character.lastName}";
        character.sdAssetBundleName = $"{character.characterId:D5}";
        // Costume number 1 is what a character wears by default, so character 12 needs a row with
        // costumeId 121 in the costumes table.
        character.defaultCostumeId = CostumeOf(character.characterId, 1);

        // The table holds month and day only. 1972 is a leap year, so 02-29 is accepted as well.
        // Both style flags together read the date as UTC and keep it so; the machine's own time
        // zone can't move it to another day.
        var birthday = DateTime.TryParseExact("1972-" + entry["birthday"], "yyyy-MM-dd", CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var day)
            ? day
            : throw entry.Fault($"'{entry["birthday"]}' is no day like 11-08");
        character.profile = entry.As<MasterCharacterProfile>("bandId", "firstName", "lastName", "ruby", "birthday");
        character.profile.birthday = Entry.Milliseconds(birthday.AddHours(11));    // the same day in nearly every time zone
        character.profile.constellation = ConstellationOf(birthday);
        return character;
    }

    /// <summary>
    /// Month and day become one number: 11-08 is 1108, which is below 1122 and so scorpio. The
    /// first arm takes both ends of the year, from 12-22 to 01-19; the others give only an upper
    /// bound and therefore depend on their order.
    /// </summary>
    static string ConstellationOf(DateTime birthday) => (birthday.Month * 100 + birthday.Day) switch
    {
        >= 1222 or < 120 => "capricorn",
        < 219 => "aquarius",
        < 321 => "pisces",
        < 420 => "aries",
        < 521 => "taurus",
        < 621 => "gemini",
        < 723 => "cancer",
        < 823 => "leo",
        < 923 => "virgo",
        < 1023 => "libra",
        < 1122 => "scorpio",
        _ => "sagittarius",
    };

    static MasterBand Band(Entry entry)
    {
        var band = entry.As<MasterBand>("members");
        // The pattern has no slice, so it wants exactly five numbers; four or six are refused.
        // Their order in the table decides who is leader and who takes which place.
        if (entry.Numbers("members") is not [var leader, var first, var second, var third, var fourth])
            throw entry.Fault("a band has five members; the first one leads it");
        (band.leader, band.member1, band.member2, band.member3, band.member4) = (leader, first, second, third, fourth);
        band.resourceId = band.bandId;
        return band;
    }

    static MasterCostume Costume(Entry entry)
    {
        var costume = entry.As<MasterCostume>("wear");
        // Undoes CostumeOf: 121 splits into character 12 and number 1, which gives the resource
        // name sd012001. The number has a single digit, so a character can have at most ten
        // costumes, 0 to 9.
        var (character, number) = (costume.costumeId / 10, costume.costumeId % 10);
        costume.characterId = character;
        costume.seq = number;
        costume.assetBundleName = $"{character:D3}_{entry["wear"]}";
        costume.sdResourceName = $"sd{character:D3}{number:D3}";
        return costume;
    }

    static MasterCommonsLook MenuLine(Entry entry)
    {
        var line = entry.As<MasterCommonsLook>();
        // The table has no voice of its own: it follows from character and expression. Character
        // 12 with the expression happy gets voice_012_happy.
        line.voice = VoiceOf(line.characterId, line.expression);
        return line;
    }

    static MasterCharacterProfileLook ProfileLine(Entry entry)
    {
        var line = entry.As<MasterCharacterProfileLook>();
        line.voice = VoiceOf(line.characterId, line.expression);
        return line;
    }

    /// <summary>Members speak in syllables of their own: the mood decides, not the words.</summary>
    static string VoiceOf(uint character, string? mood) => $"voice_{character:D3}_{mood}";

    static MasterBonds Bond(Entry entry)
    {
        var bond = entry.As<MasterBonds>("names", "valueType", "life", "performance", "technique", "visual", "skillEffect");
        if (bond.characters is not { Length: >= 2 })
            throw entry.Fault("a bond takes two characters or more");
        // Takes the levels from the same generator as the effect map, so name, level and effect id
        // can't drift apart between the two.
        bond.bondsLevel = BondEffects(entry).ToOrdered(effect => effect.level, effect => new MasterBondsLevel
        {
            bondsId = bond.bondsId,
            level = effect.level,
            bondsName = effect.bondsEffectName,
            bondsEffectId = effect.bondsEffectId,
        });
        return bond;
    }

    static IEnumerable<MasterBondsEffect> BondEffects(Entry entry)
    {
        // The number of names, parted by '/', is also the number of levels: "A/B/C" makes a bond
        // of three levels.
        var names = entry["names"].Split('/');
        for (var level = 1; level <= names.Length; level++)
        {
            // Asks for the column's value at this level out of as many levels as there are names,
            // then cuts it to a whole number.
            uint Value(string column) => (uint)entry.Between(column, level, names.Length);
            // Tells what the next level takes, by the count that DeckRules gives; the highest
            // level has no such sentence.
            var next = level < names.Length ? $" Level {level + 1} after {DeckRules.LivesForBond(level + 1)} songs played together." : "";
            // Bond 3 at level 2 has the effect id 32. One digit is left for the level, so more
            // than nine would run into the ids of the next bond.
            yield return new()
            {
                bondsEffectId = (entry.Number("bondsId") * 10) + (uint)level,
                bondsEffectName = names[level - 1],
                description = "They cheer each other on in cut-ins." + next,
                bondsId = entry.Number("bondsId"),
                level = (uint)level,
                valueType = entry["valueType"],
                life = Value("life"),
                performance = Value("performance"),
                technique = Value("technique"),
                visual = Value("visual"),
                skillEffect = Value("skillEffect"),
            };
        }
    }
}
