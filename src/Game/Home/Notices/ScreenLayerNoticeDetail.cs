/*
 * Shows a notice on two plates: a sign with its kind on the left, its title and scrolling text on
 * the right. Template builds the labels empty, and OnInitComponent fills them from
 * CurrentNoticeData, which the list of notices sets when it opens the screen.
 */
namespace Lanelight.Home;

/// <summary>One notice with its whole text.</summary>
public sealed class ScreenLayerNoticeDetail : ScreenLayer, IMenuScreen
{
    const float Width = 830, Height = 490;

    readonly Label titleLabel = Label("Title", Type.Page).AsWritten().ToTheRight().Within(Width);
    readonly Label kindLabel = Label("Kind", Type.Heading).Within(290);
    readonly Label contentsLabel = Label("Text", Type.Body.Sized(24)).AsWritten().ToTheRight();

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.NoticeDetail, Template, "notice_title");

    public NoticeData? CurrentNoticeData { private get; set; }

    static SceneObject Template()
    {
        var screen = new ScreenLayerNoticeDetail();
        // The text hangs from its top left corner at (-415, 245), the corner of the 830 by 490
        // area, and grows downwards with its length.
        var text = screen.contentsLabel.At(-Width / 2, Height / 2);
        (text.Pivot, text.Overflow, text.Width, text.LineSpacing) = (new(0, 1), Overflow.ResizeHeight, Width, 8);
        var sign = Group("Sign",
            PagePlate(340),
            Picture("Glow", "glow", 320, 320).Tinted(Palette.Sun.WithAlpha(0.45f)).At(0, 20),
            Picture("Picture", "sign_notice", 150, 150).At(0, 20),
            screen.kindLabel.At(0, -116));
        var page = Group("Notice",
            PagePlate(930),
            screen.titleLabel.At(-Width / 2, 224).KeepsTop(),
            Picture("Line", "tab_line", Width, 4).At(0, 182).KeepsTop(),
            ScrollArea("Page", Width, Height, text).Grows().Object.Parent!.At(0, -86));
        return Group("NoticeDetail", Group("Contents", sign.At(-473, 0), page.At(178, 0))).Add(screen);
    }

    protected override void OnInitComponent()
    {
        (titleLabel.Text, contentsLabel.Text) = (CurrentNoticeData?.Title ?? "", CurrentNoticeData?.Contents ?? "");
        // Without a notice the default is the first kind, InsideGame, so TitleOf still gets a
        // valid index.
        kindLabel.Text = NoticeData.TitleOf(CurrentNoticeData?.Type ?? default);
        // The scroll position is reset after the text is set, so a new notice starts at its top.
        Object.GetBelow<ScrollView>()!.ResetPosition();
    }
}
