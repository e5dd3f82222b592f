namespace Lanelight.Home;

/// <summary>One notice with its whole text.</summary>
public sealed class ScreenLayerNoticeDetail : ScreenLayer, IMenuScreen
{
    const float Width = 900, Height = 480;

    readonly Label titleLabel = Label("Title", Type.Page).AsWritten().ToTheRight().Within(Width - 70);
    readonly Label contentsLabel = Label("Text", Type.Body.Sized(24)).AsWritten().ToTheRight();

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.NoticeDetail, Template, "notice_title");

    public NoticeData? CurrentNoticeData { private get; set; }

    static SceneObject Template()
    {
        var screen = new ScreenLayerNoticeDetail();
        var text = screen.contentsLabel.At(-Width / 2, Height / 2);
        (text.Pivot, text.Overflow, text.Width, text.LineSpacing) = (new(0, 1), Overflow.ResizeHeight, Width, 8);
        return Group("NoticeDetail", Group("Contents",
            Plate("Plate", Width + 110, 630).At(0, -36),
            Picture("Sign", "sign_notice").Object.Sized(0.7f).At(26 - Width / 2, 224),
            screen.titleLabel.At(70 - Width / 2, 224),
            Picture("Line", "tab_line", Width, 4).At(0, 182),
            ScrollArea("Page", Width, Height, text).Object.Parent!.At(0, -84))).Add(screen);
    }

    protected override void OnInitComponent()
    {
        (titleLabel.Text, contentsLabel.Text) = (CurrentNoticeData?.Title ?? "", CurrentNoticeData?.Contents ?? "");
        Object.GetBelow<ScrollView>()!.ResetPosition();
    }
}
