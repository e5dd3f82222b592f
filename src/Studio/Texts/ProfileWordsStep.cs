/*
 * Turns one table of words into the profile's data asset: Build groups the lines by their list
 * column and serializes three of those groups.
 */
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using Lanelight.Studio.World;

namespace Lanelight.Studio.Texts;

/// <summary>What a member's profile shows for the codes of part, school and constellation.</summary>
sealed record ProfileWordsStep(string File) : IStep
{
    public string Bundle => "character_profile_data";

    public string Asset => CharacterProfileKVData.AssetName;

    public AssetType Type => AssetType.Data;

    public IReadOnlyList<string> Inputs => [File];

    public byte[] Build()
    {
        // Lines keep their order within a list. A list that has no lines comes out empty, since a
        // lookup doesn't fail on a missing key.
        var words =
            new Table(File).Entries.ToLookup(word => word["list"], word => new ProfileKVData { key = word["code"], value = word["text"] });
        return new QovSerializer().Serialize(new CharacterProfileKVData
        {
            part = [.. words["part"]],
            constellation = [.. words["constellation"]],
            school = [.. words["school"]],
        });
    }
}
