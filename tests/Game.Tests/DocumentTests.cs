/*
 * Collects the Markdown pages of the repository and fails with a list of the local links whose
 * target doesn't exist, looked up from the page's own folder.
 */
using System.Text.RegularExpressions;

namespace Lanelight.Game.Tests;

public sealed partial class DocumentTests
{
    [Fact]
    public void Links_and_pictures_lead_to_files()
    {
        var root = Repository.Root;
        var folders = new[] { "docs", "assets", "src" }.Select(folder => Path.Combine(root, folder));
        string[] pages =
        [
            Path.Combine(root, "README.md"),
            .. folders.SelectMany(folder => Directory.GetFiles(folder, "*.md", SearchOption.AllDirectories)),
        ];

        var dead =
            from page in pages
            from link in LocalLink().Matches(File.ReadAllText(page))
            where !Path.Exists(Path.Combine(Path.GetDirectoryName(page)!, link.Groups["path"].Value))
            select $"{page}: {link.Groups["path"]}";

        Assert.Empty(dead);
    }

    /// <summary>
    /// Skips targets with a scheme such as "https:" and cuts the path at "#", so "a.md#part" is
    /// checked as "a.md" and "#part" alone isn't matched.
    /// </summary>
    [GeneratedRegex(@"\]\((?!\w+:)(?<path>[^)#]+)")]
    private static partial Regex LocalLink();
}
