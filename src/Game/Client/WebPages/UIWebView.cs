using System.Collections;
using System.Net.Http;
using System.Numerics;
using Web = System.Net.Http.HttpClient;

namespace Lanelight.Client;

/// <summary>
/// Shows a page of the game's server in a scroll view. Links within that server lead to the next page here, those to
/// other places to the player's browser.
/// </summary>
public sealed class UIWebView : Component
{
    const float Gap = 14;
    const int TilesPerRow = 3;

    static readonly Web Web = new(new SocketsHttpHandler { Proxy = new LoopbackBypass() }) { Timeout = TimeSpan.FromSeconds(10) };

    readonly List<SceneObject> shown = [];
    Routine? loading;
    float lower;
    int tilesInRow;

    /// <summary>Moves while the page is on its way.</summary>
    public required SceneObject Waiting { get; init; }

    ScrollView View => Get<ScrollView>()!;

    /// <summary>Shows a page in place of the present one.</summary>
    public void LoadURL(string url)
    {
        loading?.Stop();
        loading = StartRoutine(Load(new Uri(url)));
    }

    /// <summary>What a page asks for beyond itself: an address opens in the browser, anything else does nothing.</summary>
    public static void CallbackFromWebView(string callbackMessage)
    {
        if (callbackMessage.StartsWith("http://", StringComparison.Ordinal)
            || callbackMessage.StartsWith("https://", StringComparison.Ordinal))
            PluginInterface.Open(callbackMessage);
    }

    IEnumerator Load(Uri address)
    {
        Clear();
        Waiting.Active = true;
        var page = Background.Run(() => Fetch(address));
        while (!page.IsCompleted)
            yield return null;
        Waiting.Active = false;

        if (page.IsCompletedSuccessfully)
        {
            foreach (var (block, picture) in page.Result)
            {
                // A heading stands nearer to what follows it than to what it ends.
                if (block.Kind == PageBlockKind.SmallHeading && shown.Count > 0)
                    lower -= Gap;
                if (block.OwnPicture is { } ownPicture)
                    AddTile(ownPicture, block.Text.Split('\n', 2));
                else
                    Add(Show(block, picture), block.Link is { } link ? new Uri(address, link) : null);
                if (tilesInRow == TilesPerRow)
                    yield return null;
            }
        }
        else
        {
            // The query of a signed address holds the player's token.
            Log.Error($"{address.GetLeftPart(UriPartial.Path)} can't be shown", page.Exception?.InnerException);
            var isMissing = page.Exception?.GetBaseException() is HttpRequestException { StatusCode: System.Net.HttpStatusCode.NotFound };
            Add(Text(Type.Body, Word(isMissing ? "dialog_error_pageMissing" : "dialog_error_connectionFailedMesage")), null);
        }
        View.ResetPosition();
    }

    static List<(PageBlock Block, Texture? Picture)> Fetch(Uri address) =>
        [.. Page.Read(Web.GetStringAsync(address).Result)
            .Select(block => (block, block.Kind == PageBlockKind.Picture ? FetchPicture(address, block.Text) : null))];

    /// <summary>A page is shown without a picture that can't be had.</summary>
    static Texture? FetchPicture(Uri page, string source)
    {
        try
        {
            return Texture.Decode(Web.GetByteArrayAsync(new Uri(page, source)).Result);
        }
        catch (Exception e) when (e is AggregateException or UriFormatException or NotSupportedException)
        {
            Log.Warning($"{page} lacks its picture {source}");
            return null;
        }
    }

    void Clear()
    {
        foreach (var item in shown)
            item.DestroyNow();
        shown.Clear();
        (lower, tilesInRow) = (View.Panel.ClipSize.Y / 2, 0);
    }

    Widget Show(PageBlock block, Texture? picture) => block.Kind switch
    {
        PageBlockKind.Heading => Text(Type.Page, block.Text),
        PageBlockKind.SmallHeading => Text(Type.Strong.Sized(24), block.Text),
        PageBlockKind.ListItem => Text(Type.Body, $"•  {block.Text}"),
        PageBlockKind.Picture => Photograph(picture),
        _ => Text(Type.Body.In(block.Link == null ? Palette.Ink : Palette.Pink), block.Text),
    };

    Label Text(Type type, string text)
    {
        var label = Label("Text", type, text).ToTheRight();
        (label.Overflow, label.Width) = (Overflow.ResizeHeight, View.Panel.ClipSize.X - 40);
        return label;
    }

    Image Photograph(Texture? picture)
    {
        var image = new SceneObject("Picture").Put(new Image { Pivot = new Vector2(0, 0.5f) });
        if (picture == null)
            return image;
        var scale = MathF.Min(1, (View.Panel.ClipSize.X - 40) / picture.Width);
        (image.Texture, image.Size) = (picture, new Vector2(picture.Width, picture.Height) * scale);
        return image;
    }

    void Add(Widget part, Uri? link)
    {
        var height = part.Height;
        tilesInRow = 0;
        part.At(20 - View.Panel.ClipSize.X / 2, lower - height / 2).Object.SetLayerBelow(Object.Layer);
        lower -= height + Gap;
        if (link != null)
            part.Object.Add(new BoxCollider()).Add(new DragToScroll { View = View }).Put(new VaskUIButton()).Calls(() => Follow(link));
        part.Object.SetParent(Object);
        shown.Add(part);
    }

    /// <summary>A small picture of the menus stands beside its words, the thumbnail of a card or a reward above them.</summary>
    void AddTile(string picture, string[] lines)
    {
        var width = (View.Panel.ClipSize.X - 40 + Gap) / TilesPerRow - Gap;
        var title = Label("Title", Type.Strong, lines[0]);
        var text = Label("Text", Type.Caption.Sized(18), lines.ElementAtOrDefault(1) ?? "");
        if (picture.Split(':') is ["menu", var name])
            PlaceTile(width, 132,
                Picture("Icon", name, 104, 104).At(68 - width / 2, 0),
                title.ToTheRight().Within(width - 148).At(134 - width / 2, 16),
                text.ToTheRight().Within(width - 148).At(134 - width / 2, -16));
        else if (picture.Split(':') is [var type, var number] && uint.TryParse(number, out var id))
        {
            var place = Group("Picture").At(0, 32);
            PlaceTile(width, 256, place, title.Within(width - 32).At(0, -72), text.Within(width - 32).At(0, -100));
            PlayerResourceUtility.CreateThumbnail(type, id, 1, place, ThumbnailBase.ThumbnailSizeType.L)?.DisableCollider();
        }
    }

    /// <summary>Tiles that follow each other fill rows.</summary>
    void PlaceTile(float width, float height, params SceneObject[] parts)
    {
        if (tilesInRow % TilesPerRow == 0)
            (lower, tilesInRow) = (lower - height - Gap, 0);
        var tile = Picture("Tile", "tray", width, height).Object.AddChildren(parts).SetLayerBelow(Object.Layer);
        tile.At((tilesInRow++ - (TilesPerRow - 1) / 2f) * (width + Gap), lower + Gap + height / 2).SetParent(Object);
        shown.Add(tile);
    }

    void Follow(Uri link)
    {
        if (ClientConfig.ServerAddress.IsBaseOf(link))
            LoadURL(link.AbsoluteUri);
        else
            CallbackFromWebView(link.AbsoluteUri);
    }
}
