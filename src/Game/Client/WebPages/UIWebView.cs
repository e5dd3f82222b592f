/*
 * Loads a page, turns its blocks into widgets and stacks them from the top of the scroll view
 * downwards. LoadURL starts the Load routine, which clears the old page, has Fetch read the text
 * and pictures in the background, and then places each block through Add, AddBanner or AddTile.
 * These share two pieces of state: `lower`, the height at which the next part begins, and
 * `tilesInRow`, the tiles already in the open row. Whatever is placed must also go into `shown`,
 * or Clear would leave it behind. A tap on a link comes back through Follow.
 */
using System.Collections;
using System.Net.Http;
using System.Numerics;
using Lanelight.Content;
using Web = System.Net.Http.HttpClient;

namespace Lanelight.Client;

/// <summary>
/// Shows a page of the game's server in a scroll view. Links within that server lead to the next page here, those to
/// other places to the player's browser.
/// </summary>
public sealed class UIWebView : Component
{
    const float Gap = 14;
    const int TilesPerRow = 3, MostCardsPerRow = 4;

    /// <summary>
    /// Shared by all views, so that connections can be reused. The limit of ten seconds holds for
    /// each request, so a page with several slow pictures can take longer.
    /// </summary>
    static readonly Web Web = new(new SocketsHttpHandler
    {
        Proxy = new LoopbackBypass(),
        SslOptions = { RemoteCertificateValidationCallback = ServerTrust.Accepts },
    })
    { Timeout = TimeSpan.FromSeconds(10) };

    readonly List<SceneObject> shown = [];
    Routine? loading;
    /// <summary>
    /// Measured from the middle of the panel, with up as positive, so it falls as the page grows.
    /// </summary>
    float lower;
    int tilesInRow, cardsPerRow;
    bool isRowFull;

    /// <summary>Moves while the page is on its way.</summary>
    public required SceneObject Waiting { get; init; }

    ScrollView View => Get<ScrollView>()!;

    /// <summary>Shows a page in place of the present one.</summary>
    public void LoadURL(string url)
    {
        // Two routines at once would mix their parts in the same list and at the same heights, so
        // the former one ends first.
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
        // Fetch blocks its thread until all is there, so it must not run in the routine itself,
        // which only looks once a frame whether it is done.
        var page = Background.Run(() => Fetch(address));
        while (!page.IsCompleted)
            yield return null;
        Waiting.Active = false;

        if (page.IsCompletedSuccessfully)
        {
            var items = page.Result.Count(static part => part.Block.Kind == PageBlockKind.ListItem);
            // Cards get three places in a row for up to three list items and four for more: 2
            // items give 3, and 7 give 4.
            cardsPerRow = Math.Clamp(items, TilesPerRow, MostCardsPerRow);
            foreach (var (block, picture) in page.Result)
            {
                // A heading stands nearer to what follows it than to what it ends.
                if (block.Kind == PageBlockKind.SmallHeading && shown.Count > 0)
                    lower -= Gap;
                // The attribute must hold two addresses with a blank between them, the ground
                // first. Of the heading's lines only the last is shown. A heading without the
                // attribute falls through to plain text.
                if (block is { Kind: PageBlockKind.Heading, OwnPicture: { } groundAndLogo })
                    AddBanner(groundAndLogo.Split(' '), block.Text.Split('\n').Last());
                else if (block.OwnPicture is { } ownPicture)
                    AddTile(ownPicture, block.Text.Split('\n', 2));
                else
                    Add(Show(block, picture), block.Link is { } link ? new Uri(address, link) : null);
                // Waits for the next frame, which spreads the building of a long page over
                // several.
                if (isRowFull)
                    yield return null;
            }
        }
        else
        {
            // The query of a signed address holds the player's token.
            Log.Error($"{address.GetLeftPart(UriPartial.Path)} can't be shown", page.Exception?.InnerException);
            // Waiting on a task wraps its failure in an AggregateException, and the background
            // task wraps that again. GetBaseException goes through all layers to the HTTP error.
            var isMissing = page.Exception?.GetBaseException() is HttpRequestException { StatusCode: System.Net.HttpStatusCode.NotFound };
            Add(Text(Type.Body, Word(isMissing ? "dialog_error_pageMissing" : "dialog_error_connectionFailedMesage")), null);
        }
        View.ResetPosition();
    }

    /// <summary>
    /// Pictures are fetched one after the other, and nothing is shown before the last has come or
    /// failed.
    /// </summary>
    static List<(PageBlock Block, Texture? Picture)> Fetch(Uri address) =>
        [.. Page.Read(Web.GetStringAsync(address).Result)
            .Select(block => (block, block.Kind == PageBlockKind.Picture ? FetchPicture(address, block.Text) : null))];

    /// <summary>A page is shown without a picture that can't be had.</summary>
    static Texture? FetchPicture(Uri page, string source)
    {
        // Only the listed failures cost just the picture; any other exception ends Fetch, and the
        // error text takes the place of the page.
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
        // The next page starts at the upper edge of the panel, half its height above the middle,
        // with no row open.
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
        // The width is set here and the height follows from the text, which Add needs to place
        // what comes next. The 40 leaves 20 on either side, matching the left edge in Add.
        var label = Label("Text", type, text).AsWritten().ToTheRight();
        (label.Overflow, label.Width) = (Overflow.ResizeHeight, View.Panel.ClipSize.X - 40);
        return label;
    }

    Image Photograph(Texture? picture)
    {
        // The pivot is in the middle of the left edge, which is the point that Add places.
        var image = new SceneObject("Picture").Put(new Image { Pivot = new Vector2(0, 0.5f) });
        if (picture == null)
            return image;
        // Shrinks wide pictures but never enlarges small ones: with 960 to fill, a width of 1920
        // is halved and one of 500 stays.
        var scale = MathF.Min(1, (View.Panel.ClipSize.X - 40) / picture.Width);
        (image.Texture, image.Size) = (picture, new Vector2(picture.Width, picture.Height) * scale);
        return image;
    }

    void Add(Widget part, Uri? link)
    {
        var height = part.Height;
        // Closes the open row, so a tile after this part starts a new one.
        tilesInRow = 0;
        // With `lower` at 300 and a height of 40, the middle lies at 280 and the next part begins
        // at 246.
        part.At(20 - View.Panel.ClipSize.X / 2, lower - height / 2).Object.SetLayerBelow(Object.Layer);
        lower -= height + Gap;
        // The collider takes the taps, and DragToScroll is tied to the view so that a drag begun
        // on a link can still scroll the page.
        if (link != null)
            part.Object.Add(new BoxCollider()).Add(new DragToScroll { View = View })
                .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 }).Calls(() => Follow(link));
        part.Object.SetParent(Object);
        shown.Add(part);
    }

    /// <summary>A logo in the colours of its own ground, with a few lines of text beside it.</summary>
    void AddBanner(string[] groundAndLogo, string text)
    {
        const float Height = 108, LogoWidth = 240;
        var width = View.Panel.ClipSize.X - 40;
        var ground = Fetched("Ground", groundAndLogo[0], width, Height);
        // Grounds are as wide as a screen of 16:9, and the strip shows their middle.
        var share = Height / width * 16 / 9;
        // With a width of 960 the share is 108 / 960 * 16 / 9 = 0.2, so the strip shows the ground
        // from 0.4 to 0.6 of its height.
        var strip = ground.Get<Image>()!;
        (strip.Region, strip.Blur, strip.Color) = (Region.Whole.Part(0, (1 - share) / 2, 1, (1 + share) / 2), 0.7f, Palette.Ink3);
        var banner = Group("Banner",
            ground,
            Fetched("Logo", groundAndLogo[1], LogoWidth, LogoWidth * 260 / 620).At(24 + (LogoWidth - width) / 2, 0),
            Label("Text", Type.Body.In(Palette.Paper), text).AsWritten().ToTheRight()
                .Within(width - LogoWidth - 90, 3).At(LogoWidth + 58 - width / 2, 0),
            Picture("Frame", "cover_frame", width + 12, Height + 12));
        banner.At(0, lower - Height / 2).SetLayerBelow(Object.Layer).SetParent(Object);
        shown.Add(banner);
        (lower, tilesInRow) = (lower - Height - Gap, 0);
    }

    /// <summary>The picture of a bundle, as "BUNDLE/NAME".</summary>
    static UITextureLoader Fetched(string name, string address, float width, float height)
    {
        // Splits at the last slash, so the bundle's own name may contain some: "a/b/c" is picture
        // "c" of bundle "a/b". An address needs at least one.
        var picture = LoadedPicture(name, width, height);
        var end = address.LastIndexOf('/');
        picture.Load(address[..end], address[(end + 1)..]);
        return picture;
    }

    /// <summary>
    /// A card stands by itself, its words below. Anything else lies on a tray: a small picture of the menus beside its words, the
    /// thumbnail of a reward above them.
    /// </summary>
    void AddTile(string picture, string[] lines)
    {
        // The first line is the title, and the second may be missing. A picture must read
        // "menu:name" or "type:number"; one that is neither adds no tile.
        var width = WidthOf(TilesPerRow);
        var title = Label("Title", Type.Strong, lines[0]).AsWritten();
        var text = Label("Text", Type.Caption.Sized(18), lines.ElementAtOrDefault(1) ?? "").AsWritten();
        if (picture.Split(':') is ["menu", var name])
            PlaceTile(TilesPerRow, Picture("Tile", "tray", width, 132).Object.AddChildren(
                Picture("Icon", name, 104, 104).At(68 - width / 2, 0),
                title.ToTheRight().Within(width - 148).At(134 - width / 2, 16),
                text.ToTheRight().Within(width - 148).At(134 - width / 2, -16)), 132);
        else if (picture.Split(':') is [var type, var number] && uint.TryParse(number, out var id))
        {
            // CreateCard is tried first and null means that the reward isn't shown as a card. The
            // same group then takes the thumbnail.
            var place = Group("Picture");
            if (PlayerResourceUtility.CreateCard(type, id, place) != null)
                PlaceTile(cardsPerRow, Group("Tile", place.At(0, 16), title.Within(WidthOf(cardsPerRow) - 8).At(-16, -120)), 264);
            else
            {
                PlayerResourceUtility.CreateThumbnail(type, id, 1, place, ThumbnailBase.ThumbnailSizeType.L)?.DisableCollider();
                PlaceTile(TilesPerRow, Picture("Tile", "tray", width, 256).Object.AddChildren(
                    place.At(0, 32), title.Within(width - 32).At(0, -72), text.Within(width - 32).At(0, -100)), 256);
            }
        }
    }

    /// <summary>
    /// One gap is added first because a row has one gap fewer than tiles. A clip width of 1016
    /// gives 990 / 3 - 14 = 316, and three tiles with two gaps fill 976.
    /// </summary>
    float WidthOf(int tilesPerRow) => (View.Panel.ClipSize.X - 40 + Gap) / tilesPerRow - Gap;

    /// <summary>Tiles that follow each other fill rows.</summary>
    void PlaceTile(int perRow, SceneObject tile, float height)
    {
        // Unlike Add, this lowers `lower` before placing, so that the other tiles of the row find
        // the same height. From 300, a tile of 132 moves it to 154 and has its middle at 234. The
        // first tile of a row thus decides the room for all of it.
        if (tilesInRow % perRow == 0)
            (lower, tilesInRow) = (lower - height - Gap, 0);
        // Centres the row: three tiles stand at -1, 0 and 1 steps, four at -1.5, -0.5, 0.5 and
        // 1.5.
        var x = (tilesInRow++ - (perRow - 1) / 2f) * (WidthOf(perRow) + Gap);
        isRowFull = tilesInRow == perRow;
        tile.At(x, lower + Gap + height / 2).SetLayerBelow(Object.Layer).SetParent(Object);
        shown.Add(tile);
    }

    void Follow(Uri link)
    {
        // Links arrive here already resolved against the page's address, so relative ones stay
        // within the view if the page came from the server.
        if (ClientConfig.ServerAddress.IsBaseOf(link))
            LoadURL(link.AbsoluteUri);
        else
            CallbackFromWebView(link.AbsoluteUri);
    }
}
