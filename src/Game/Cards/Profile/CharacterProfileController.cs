/*
 * Lays out a character's profile as a speech box above ten rows of facts, and fills it in.
 * Template builds the page once and places the label fields in it; Setup then only changes their
 * texts, so it can run again for another character. Band, part, school and constellation are
 * stored as ids or keys: the band's name comes from master data, the others from word tables that
 * LoadWords reads from an asset bundle. The remaining facts come straight from the profile.
 */
using System.Globalization;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>The page on which a member tells about themselves.</summary>
public sealed class CharacterProfileController : Component
{
    const float Width = 620, RowHeight = 43;

    readonly Label bandNameLabel = Value(), partLabel = Value(), schoolLabel = Value(), schoolYearLabel = Value(), birthDayLabel = Value();
    readonly Label constellationLabel = Value(), favoriteFoodLabel = Value(), hatefulFoodLabel = Value(),
        hobbyLabel = Value(), cvLabel = Value();
    readonly Label selfIntroductionLabel = Label("Introduction", Type.Row).Within(Width - 48, 4);

    /// <summary>620 by 580, around its place.</summary>
    public static CharacterProfileController Template()
    {
        var page = new CharacterProfileController();
        (string Name, Label Value)[] facts =
        [
            ("band", page.bandNameLabel), ("part", page.partLabel), ("voice", page.cvLabel), ("school", page.schoolLabel),
            ("year", page.schoolYearLabel), ("birthday", page.birthDayLabel), ("sign", page.constellationLabel),
            ("likes", page.favoriteFoodLabel), ("dislikes", page.hatefulFoodLabel), ("hobby", page.hobbyLabel),
        ];
        // The order of the facts is their order on the page. Rows go down from 128 in steps of 43,
        // so the tenth sits at 128 - 9 * 43 = -259 and its line at -280.5, just inside the lower
        // edge at -290.
        var rows = facts.Select((fact, i) => Group(fact.Name,
            Label("Name", Type.Strong.Sized(17).In(Palette.Ink2), Word($"characterProfile_{fact.Name}")).ToTheRight().At(12 - Width / 2, 0),
            fact.Value,
            Fill("Line", Palette.Tray, Width, 2).At(0, -RowHeight / 2)).At(0, 128 - i * RowHeight));
        var speech = Group("Speech", Picture("Tray", "tray", Width, 124), page.selfIntroductionLabel).At(0, 226);
        return Group("Profile", [speech, .. rows]).Put(page);
    }

    /// <summary>What can't be had is reported and stays empty.</summary>
    public void Setup(uint characterId)
    {
        var character = MasterDataManager.Instance.GetMasterCharacterInfo(characterId);
        if (character?.profile == null)
            Log.Error($"The character {characterId} has no profile");
        // An empty profile stands in for a missing one, so the lines below need no null checks on
        // it.
        var (profile, kvData) = (character?.profile ?? new(), LoadWords());

        bandNameLabel.Text = MasterDataManager.Instance.GetMasterBand(character?.bandId ?? 0)?.bandName ?? "";
        partLabel.Text = getProfileValue(kvData.part, profile.part);
        schoolLabel.Text = getProfileValue(kvData.school, profile.school);
        // The level is read from the ending of the school's key, not from the name shown above.
        schoolYearLabel.Text = $"{SchoolLevel(profile.school ?? "")}{profile.schoolYear}{Word("word_schoolYearSuffix")}";
        // The pattern comes from the word table; the invariant culture keeps the device's region
        // from changing separators or month names.
        birthDayLabel.Text = new DateTimeUtc(profile.birthday).DateLocal.ToString(Word("word_dateFormat_MD"), CultureInfo.InvariantCulture);
        constellationLabel.Text = getProfileValue(kvData.constellation, profile.constellation);
        (favoriteFoodLabel.Text, hatefulFoodLabel.Text) = (profile.favoriteFood ?? "", profile.hatedFood ?? "");
        (hobbyLabel.Text, cvLabel.Text) = (profile.hobby ?? "", profile.characterVoice ?? "");
        selfIntroductionLabel.Text = profile.selfIntroduction ?? "";
    }

    /// <summary>
    /// Makes a new label at each call, as every row needs its own. It starts at -170 and is 470
    /// wide, so it ends 10 short of the page's right edge.
    /// </summary>
    static Label Value() => Label("Value", Type.Row.Sized(19)).ToTheRight().Within(Width - 150).At(140 - Width / 2, 0);

    static CharacterProfileKVData LoadWords()
    {
        var loader = AssetLoaderManager.Instance.CreateAssetLoader(AssetBundleNames.CharacterProfileDataBundleName);
        if (loader.LoadResource<byte[]>(CharacterProfileKVData.AssetName) is { } bytes)
            return new QovSerializer().Deserialize<CharacterProfileKVData>(bytes);
        // Empty tables let the page still open, with blanks for the facts that need them.
        Log.Error($"{CharacterProfileKVData.AssetName} can't be read");
        return new();
    }

    /// <summary>
    /// A missing table or an unknown key gives an empty text; of entries with the same key the
    /// first counts.
    /// </summary>
    static string getProfileValue(ProfileKVData[]? table, string? key) => table?.FirstOrDefault(entry => entry.key == key)?.value ?? "";

    static string SchoolLevel(string school) =>
        school.EndsWith("_middle", StringComparison.Ordinal) ? Word("word_school_middle")
        : school.EndsWith("_high", StringComparison.Ordinal) ? Word("word_school_high")
        : "";
}
