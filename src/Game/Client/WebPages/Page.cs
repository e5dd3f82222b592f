using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Lanelight.Client;

enum PageBlockKind { Heading, SmallHeading, Paragraph, ListItem, Picture }

/// <summary>A piece of a page that stands by itself. A picture's text is its address; a link leads away from the whole block.</summary>
sealed record PageBlock(PageBlockKind Kind, string Text, string? Link = null)
{
    /// <summary>
    /// The game's own picture that a list item names, as "kind:name", or the two that a heading names: a ground and a logo.
    /// </summary>
    public string? OwnPicture { get; init; }
}

/// <summary>
/// Reads the pages of the game's server: headings, paragraphs, lists, pictures and links. Whatever else a page holds
/// reads as paragraphs.
/// </summary>
static partial class Page
{
    public static List<PageBlock> Read(string html)
    {
        List<PageBlock> blocks = [];
        var text = new StringBuilder();
        var (kind, link) = (PageBlockKind.Paragraph, (string?)null);
        string? ownPicture = null;
        foreach (Match piece in Piece().Matches(Unread().Replace(html, "")))
        {
            var tag = piece.Groups["tag"].Value.ToLowerInvariant();
            var isEnd = piece.Groups["end"].Length > 0;
            switch (tag)
            {
                case "":
                    text.Append(Blanks().Replace(WebUtility.HtmlDecode(piece.Value), " "));
                    break;
                case "br":
                    text.Append('\n');
                    break;
                case "a" when !isEnd:
                    link = Attribute(piece, "href");
                    break;
                case "img":
                    End(PageBlockKind.Paragraph);
                    blocks.Add(new(PageBlockKind.Picture, Attribute(piece, "src") ?? "", link));
                    break;
                case "h1" or "h2" or "h3" or "p" or "li" or "div" or "ul" or "ol":
                    End(isEnd ? PageBlockKind.Paragraph : KindOf(tag));
                    ownPicture = tag is "li" or "h1" ? Attribute(piece, "data-picture") : null;
                    break;
            }
        }
        End(PageBlockKind.Paragraph);
        return blocks;

        void End(PageBlockKind next)
        {
            if (text.ToString().Trim() is { Length: > 0 } words)
                blocks.Add(new(kind, words, link) { OwnPicture = ownPicture });
            text.Clear();
            (kind, link, ownPicture) = (next, null, null);
        }
    }

    static PageBlockKind KindOf(string tag) => tag switch
    {
        "h1" => PageBlockKind.Heading,
        "h2" or "h3" => PageBlockKind.SmallHeading,
        "li" => PageBlockKind.ListItem,
        _ => PageBlockKind.Paragraph,
    };

    static string? Attribute(Match piece, string name) =>
        Regex.Match(piece.Groups["rest"].Value, $"""\b{name}\s*=\s*["']([^"']*)""") is { Success: true } found
            ? WebUtility.HtmlDecode(found.Groups[1].Value)
            : null;

    [GeneratedRegex(@"<(?<end>/?)(?<tag>\w+)(?<rest>[^>]*)>|[^<]+")]
    private static partial Regex Piece();

    [GeneratedRegex(@"<!.*?>|<(head|style|script)\b.*?</\1>", RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex Unread();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();
}
