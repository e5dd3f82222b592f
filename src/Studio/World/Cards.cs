/*
 * Fills the master data with cards, their skills, levels, training and episodes. AddTo is the way
 * in: it makes one Cards object, whose methods turn table lines into entries. Card joins a card's
 * line with those of its rarity and attribute, then calls Episode, Training and Parameters, which
 * read fields that Card has set before. Shares splits each amount of power into three values, and
 * Costs lists the items that an upgrade takes.
 */
using System.Globalization;
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>Member cards, what makes them stronger, and their skills.</summary>
sealed class Cards(Tables tables)
{
    /// <summary>
    /// Band by character, from which Costs works out the item for pins. A character may stand only
    /// once in the table, and the character of each card with upgrades must be there.
    /// </summary>
    readonly Dictionary<uint, uint> bands =
        tables["characters"].ToDictionary(entry => entry.Number("characterId"), entry => entry.Number("bandId"));

    public static void AddTo(SuiteMasterGetResponse master, Tables tables)
    {
        var cards = new Cards(tables);
        master.masterCharacterSituationMap = new() { entries = tables.ById("cards", row => row.situationId, cards.Card) };
        master.masterSituationSkillMap = new()
        {
            entries = tables["cards"].ToOrdered(entry => entry.Number("situationId"), entry => new MasterSituationSkill
            {
                situationSkillId = entry.Number("situationId"),
                skillName = entry["skillName"],
                situationSkillEffectId = entry.Number("effect"),
            }),
        };
        // These join the cards' own skills in one map, where a skill has its card's id. Cards must
        // therefore not use the ids that DebugSkills hands out, as Add refuses a key that is
        // taken.
        foreach (var skill in cards.DebugSkills())
            master.masterSituationSkillMap.entries.Add(skill.situationSkillId, skill);
        master.masterSituationSkillEffectList = new() { entries = [.. tables["skill_effects"].SelectMany(cards.Effects)] };
        master.masterSituationSkillExpTableList = new() { entries = [.. tables.All<MasterSituationSkillExpTable>("skill_experience")] };
        master.masterLeaderSkillMap = new() { entries = tables.ById<MasterLeaderSkill>("leader_skills", row => row.leaderSkillId) };
        // The three columns named here are left to Card and Parameters, which read them from the
        // table itself.
        master.masterCharacterRarityMap = new()
        {
            entries = tables.ById("rarities", row => row.rarity,
                entry => entry.As<MasterCharacterRarity>("levelLimit", "firstPower", "lastPower")),
        };
        master.masterSituationExpTableMap = new()
        {
            entries = Curve.Of(tables, "card").ToOrdered(step => step.Number, step => new MasterSituationExpTable
            {
                level = step.Number,
                exp = step.Exp,
            }),
        };
    }

    /// <summary>
    /// The order of the assignments matters: the episodes, the training and the parameters are
    /// worked out from the ids, costume and level limit set above them.
    /// </summary>
    MasterCharacterSituation Card(Entry entry)
    {
        var card = entry.As<MasterCharacterSituation>("skillName", "effect", "standard", "memorial");
        var rarity = Find(entry, "rarities", "rarity");
        var attribute = Find(entry, "attributes", "attribute");

        // The last digit of a card's id counts the cards of a member. Card 123 belongs to
        // character 12 and gets the resource set "res012003".
        card.characterId = card.situationId / 10;
        card.situationSkillId = card.situationId;
        card.leaderSkillId = attribute.Number("leaderSkill");
        card.levelLimit = rarity.Number("levelLimit");
        card.resourceSetName = $"res{card.characterId:D3}{card.situationId % 10:D3}";
        card.costumeId = People.CostumeOf(card.characterId, card.rarity < 4 ? 1u : 2);
        card.sdResourceName = $"sd{card.characterId:D3}{card.costumeId % 10:D3}";
        card.episodes = new()
        {
            entries = [Episode(card, entry, attribute, "standard", 1), Episode(card, entry, attribute, "memorial", 2)],
        };
        card.training = Training(card, attribute);
        // Comes after the training, whose extra levels Parameters adds to the level limit.
        card.parameterMap = Parameters(card, rarity, attribute);
        return card;
    }

    /// <summary>
    /// Makes an entry for each level from 1 to the highest that training allows. A card without
    /// training ends at its rarity's limit.
    /// </summary>
    static OrderedDictionary<uint, MasterSituationParameter> Parameters(MasterCharacterSituation card, Entry rarity, Entry attribute)
    {
        var (first, last) = (rarity.Number("firstPower"), rarity.Number("lastPower"));
        var top = card.levelLimit + (card.training?.trainingLevelLimit ?? 0);
        return Enumerable.Range(1, (int)top).ToOrdered(level => (uint)level, level =>
        {
            // Power grows evenly, from firstPower at level 1 to lastPower at the top level. With
            // 1000, 3000 and a top of 5, level 3 gives 1000 + 2000 * 2 / 4 = 2000. The difference
            // is unsigned, so lastPower may not be the lower one, and the top must be above 1.
            var power = first + ((last - first) * (level - 1) / (top - 1.0));
            var (performance, technique, visual) = Shares(card, attribute, power);
            return new MasterSituationParameter
            {
                situationId = card.situationId,
                level = (uint)level,
                performance = performance,
                technique = technique,
                visual = visual,
            };
        });
    }

    /// <summary>By the card's attribute, leaning a little to one side or another, so that no two are quite alike.</summary>
    static (uint Performance, uint Technique, uint Visual) Shares(MasterCharacterSituation card, Entry attribute, double power)
    {
        // Shifts in percentage points, from -2 to 2 for performance and from -1 to 1 for
        // technique. Character 14 gets 2 and 1: with an attribute of 40 and 30, a power of 1000
        // becomes 420, 310 and 270.
        var (lean, other) = ((card.characterId % 5) - 2.0, (card.characterId % 3) - 1.0);
        var performance = (uint)Math.Round(power * (attribute.Number("performance") + lean) / 100);
        var technique = (uint)Math.Round(power * (attribute.Number("technique") + other) / 100);
        // Visual takes what is left, so that the three add up to the rounded power whatever the
        // rounding of the other two.
        return (performance, technique, (uint)Math.Round(power) - performance - technique);
    }

    /// <summary>
    /// Null when upgrades has no training line for the card's rarity. Such a card can't be trained,
    /// and Parameters then adds no levels.
    /// </summary>
    MasterTraining? Training(MasterCharacterSituation card, Entry attribute)
    {
        if (Upgrade(card, "training") is not { } training)
            return null;
        var (performance, technique, visual) = Shares(card, attribute, training.Number("power"));
        return new()
        {
            situationId = card.situationId,
            trainingCostumeId = card.costumeId,
            trainingLevelLimit = training.Number("level"),
            trainingPerformance = performance,
            trainingTechnique = technique,
            trainingVisual = visual,
            costs = Costs(card, training, attribute),
        };
    }

    /// <summary>
    /// The type serves three times: as the upgrade to look up, as the episode's type and as the
    /// column of the card's line that holds the title. Unlike training, an episode must have its
    /// upgrade line.
    /// </summary>
    MasterEpisode Episode(MasterCharacterSituation card, Entry entry, Entry attribute, string type, uint number)
    {
        var upgrade = Upgrade(card, type) ?? throw entry.Fault($"upgrades.csv has no {type} episode for cards of {card.rarity} stars");
        var (performance, technique, visual) = Shares(card, attribute, upgrade.Number("power"));
        // Card 123 has the episodes 1231 and 1232, which also name their scenarios, "episode1231"
        // and "episode1232".
        var id = (card.situationId * 10) + number;
        return new()
        {
            episodeId = id,
            episodeType = type,
            situationId = card.situationId,
            scenarioId = $"episode{id:D4}",
            appendPerformance = performance,
            appendTechnique = technique,
            appendVisual = visual,
            releaseLevel = upgrade.Number("level"),
            costs = Costs(card, upgrade, attribute),
            rewards = new() { entries = [new() { resourceType = "star", quantity = upgrade.Number("stars") }] },
            title = entry[type],
        };
    }

    /// <summary>
    /// Amounts come from the upgrade, while the kinds of pick and fork follow the attribute and the
    /// pins follow the band: band 2 takes item 62. Items of which none are needed are left out, so
    /// the list may be empty.
    /// </summary>
    PlayerResourceList Costs(MasterCharacterSituation card, Entry upgrade, Entry attribute) => new()
    {
        entries =
        [
            .. from cost in new[]
               {
                   (Item: attribute.Number("pick"), Quantity: upgrade.Number("picks")),
                   (Item: attribute.Number("fork"), Quantity: upgrade.Number("forks")),
                   (Item: 60u + bands[card.characterId], Quantity: upgrade.Number("pins")),
                   (Item: 51u, Quantity: upgrade.Number("glass")),
               }
               where cost.Quantity > 0
               select new PlayerResource { resourceType = "item", resourceId = cost.Item, quantity = cost.Quantity },
        ],
    };

    /// <summary>The skills 1 to 5 belong to no card: the members of a play in debug mode have them.</summary>
    IEnumerable<MasterSituationSkill> DebugSkills() =>
        tables["skill_effects"].Take(GameDefine.DeckMemberMaxCount).Select((effect, i) => new MasterSituationSkill
        {
            situationSkillId = (uint)i + 1,
            skillName = effect["simpleDescription"],
            situationSkillEffectId = effect.Number("situationSkillEffectId"),
        });

    /// <summary>
    /// Gives one entry for each skill level, with the values and the description worked out for
    /// that level.
    /// </summary>
    IEnumerable<MasterSituationSkillEffect> Effects(Entry entry)
    {
        // The number of levels is the number of experience lines for rarity 1, so a line added
        // there lengthens the effects of all skills.
        var levels = tables["skill_experience"].Count(step => step["rarity"] == "1");
        for (var level = 1; level <= levels; level++)
        {
            // Read anew for each level, since the fields are changed below and each level needs an
            // object of its own.
            var effect = entry.As<MasterSituationSkillEffect>("onceEffectValue", "activateEffectValue", "duration");
            effect.skillLevel = (uint)level;
            effect.onceEffectValue = (int)entry.Between("onceEffectValue", level, levels);
            effect.activateEffectValue = entry.Between("activateEffectValue", level, levels);
            effect.duration = entry.Between("duration", level, levels);
            // Puts this level's numbers into the text, with a point as decimal sign on every
            // machine and at most one decimal for the last two. The placeholder for seconds is
            // matched together with the space after it.
            effect.colorDescription = effect.colorDescription?
                .Replace("{once}", effect.onceEffectValue.ToString(CultureInfo.InvariantCulture))
                .Replace("{active}", effect.activateEffectValue.ToString("0.#", CultureInfo.InvariantCulture))
                // No line ends between the number and its unit.
                .Replace("{seconds} ", effect.duration.ToString("0.#", CultureInfo.InvariantCulture) + '\u00a0');
            yield return effect;
        }
    }

    /// <summary>
    /// The first line for this rarity and upgrade, or null if there is none; callers decide whether
    /// that is a fault.
    /// </summary>
    Entry? Upgrade(MasterCharacterSituation card, string type) =>
        tables["upgrades"].FirstOrDefault(entry => entry.Number("rarity") == card.rarity && entry["upgrade"] == type);

    /// <summary>
    /// Both tables must have a column of this name, and its texts must be equal. The value has to
    /// exist in the other table, as First throws without a match.
    /// </summary>
    Entry Find(Entry entry, string table, string column) => tables[table].First(other => other[column] == entry[column]);
}
