/*
 * Checks how texts are looked up by key and how a web page is turned into labels and buttons. The
 * wording tests call WordingManager directly and count the logged errors. The page test serves its
 * own small pages through an HttpListener, which Serve has to start before the dialog asks for
 * one, and steps the engine until the labels appear. Dispose closes that listener before the base
 * class cleans up.
 */
using System.Net;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Client;

public sealed class WordingTests : ClientTest
{
    [Fact]
    public void Every_text_is_found_by_its_key()
    {
        Assert.Equal("OK", WordingManager.LoadWord("dialog_button_ok", "Never"));
        // The fallback holds a backslash and an n as two characters, which come back as a real
        // line break. An unknown key is an error only when no fallback is given, and then yields
        // an empty text.
        Assert.Equal("One\nTwo", WordingManager.LoadWord("nowhere", "One\\nTwo"));
        Assert.Empty(Errors);
        Assert.Equal("", WordingManager.LoadWord("nowhere"));
        Assert.Single(Errors);

        var label = Scene.Add(new SceneObject("Label")).Put(new Label());
        label.Object.Add(new WordingSetter { targetLabel = label, wordingKey = "dialog_button_close" });
        Assert.Equal("Close", label.Text);
    }

    [Fact]
    public void Lines_that_are_no_pair_are_left_out()
    {
        Dictionary<string, string> texts = [];
        // "a,One" and "b," are pairs, the second with an empty value. The blank line is skipped
        // silently, while "c,1,2" with two commas and "d" with none are the two errors.
        WordingManager.analyzeWordingCollectionFile("a,One\n\nb,\nc,1,2\nd\n", texts);
        Assert.Equal([new("a", "One"), new("b", "")], texts);
        Assert.Equal(2, Errors.Count);
    }
}

public sealed class PageTests : ClientTest
{
    readonly HttpListener server = new();

    [Fact]
    public void A_page_shows_and_leads_on()
    {
        Serve(new()
        {
            ["/webview/information/"] = """
                <!doctype html><html><head><title>Hidden</title></head><body>
                <h1>What's   on</h1><p>Tom &amp; Tess<br>play</p><ul><li>One</li></ul>
                <p><a href="../faq/">Questions</a></p><p><a href="https://example.com/a?b=1&amp;c=2">Far away</a></p></body></html>
                """,
            ["/webview/faq/"] = "<h2>Answers</h2>",
        });
        List<string> opened = [];
        PluginInterface.Opener = opened.Add;

        Open();
        var dialog = (WebViewDialog)DialogManager.Instance.ShowConfirmCommonDialog(
            Screens.GetLayerObject(DisplayLayerType.Layer_Dialog), "News", "", null,
            dialogType: DialogManager.eDialogType.WebViewDialog)!;
        dialog.Init(ClientConfig.NEWS_URL);
        Seconds(0.1);
        Assert.Empty(Shown(dialog));

        StepUntil(() => Shown(dialog).Count > 0);
        // Runs of spaces become one, entities are decoded, a br becomes a line break, and a list
        // item gets a bullet. The title in the head is not shown.
        Assert.Equal(["What's on", "Tom & Tess\nplay", "•  One", "Questions", "Far away"], Shown(dialog));
        // A link to another host goes to Opener and leaves the page as it is. The relative
        // "../faq/" below is resolved against /webview/information/ and replaces the page in the
        // same dialog.
        Links(dialog)[1].OnClick();
        Assert.Equal(["https://example.com/a?b=1&c=2"], opened);

        Seconds(1);
        Links(dialog)[0].OnClick();
        StepUntil(() => Shown(dialog).Count == 1);
        Assert.Equal(["Answers"], Shown(dialog));
        Assert.Empty(Errors);
    }

    public override void Dispose()
    {
        server.Close();
        base.Dispose();
    }

    static List<string> Shown(WebViewDialog dialog) => [.. dialog.WebView.Object.GetAllBelow<Label>().Select(label => label.Text)];

    static List<VaskUIButton> Links(WebViewDialog dialog) => dialog.WebView.Object.GetAllBelow<VaskUIButton>();

    /// <summary>
    /// Points the client at the listener, so it must run before the page is opened. Requests are
    /// answered one at a time, and a requested path has to be a key of pages.
    /// </summary>
    void Serve(Dictionary<string, string> pages)
    {
        ClientConfig.ServerAddress = new Uri("http://127.0.0.1:5799/");
        // HttpListener accepts only prefixes that end in a slash, which the address above
        // provides.
        server.Prefixes.Add(ClientConfig.ServerAddress.AbsoluteUri);
        server.Start();
        _ = Task.Run(async () =>
        {
            while (server.IsListening)
            {
                var call = await server.GetContextAsync();
                var path = call.Request.Url!.AbsolutePath;
                call.Response.OutputStream.Write(System.Text.Encoding.UTF8.GetBytes(pages[path]));
                call.Response.Close();
            }
        });
    }
}
