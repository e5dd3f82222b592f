/*
 * Builds the object tree of the header bar together with the ScreenLayerHeader component that
 * works on it. Widgets are made first and kept in locals, because many are used twice: placed in
 * the tree and handed to the component as references. Two corner groups then take them in, left
 * and right. The component follows, and the menu's click handler comes last, since it needs that
 * instance.
 */
using System.Numerics;

namespace Lanelight.Frame;

partial class ScreenLayerHeader : IMenuScreen
{
    public static ScreenLayerData Record { get; } = new(MenuScreenType.Header, DisplayLayerType.Layer_Header, Template)
    {
        EnableTapScreenAnimation = true,
    };

    /// <summary>Everything hangs from the upper corners of the view; 47 below its edge lies the bar's middle.</summary>
    static SceneObject Template()
    {
        var back = PictureButton("BackButton", Look.Back).Sounds(ClickSEType.Cancel).At(50, 0);
        var name = Label("ScreenName", Type.Page.Sized(28)).ToTheRight().At(86, 0);
        var subName = Label("ScreenSubName", Type.Caption).ToTheRight().At(86, -4);
        var title = Picture("ScreenInfo", "plate_page", 300, 58);
        // With its pivot on the left edge the plate spans x 0 to 300, so the labels' 86 counts
        // from that edge.
        title.Pivot = new Vector2(0, 0.5f);
        title.Object.AddChildren(name, subName);

        var rank = Label("Rank", Type.Page.Sized(27).In(Palette.Paper));
        var player = Label("PlayerName", Type.Strong, Word("header_playerRank")).AsWritten().ToTheRight().Within(136).At(112, 10);
        var exp = Label("Exp", Type.Caption.Sized(15)).ToTheLeft().Within(60).At(306, 10);
        var gauge = Gauge("ExpGauge", 196, 9, "gauge_mint").At(210, -13);
        var rankPlate = Picture("RankPlate", "plate_page", RankPlateWidth, 60);
        rankPlate.Pivot = new Vector2(0, 0.5f);
        var rankInfo = Group("RankInfo", rankPlate, RankMedal(rank).At(56, -3), exp, gauge, player);

        // Widths and positions depend on each other: coins cover -332 to -166 and stars -156 to
        // -16, so a wider chip needs its neighbours moved.
        var coin = Purse("Coin", "icon_money_middle", 166).At(-249, 0);
        var star = Purse("Star", "icon_header_star", 140).At(-86, 0);
        var stamina = Group("Stamina").At(-406, 0)
            .Put(new TemplateInstantiator { Template = Catalogue.StaminaView, ObjectNameOnHierarchy = "StaminaView" });
        var menu = RoundButton("Menu", "thin_menu").At(-508, 0);
        var info = Group("MainInfo", stamina, coin, star);

        CameraAnchor Corner(CameraAnchor.SideHorizonal side, params SceneObject[] parts) =>
            Group(side.ToString(), Group("Bar", parts).At(0, -47))
                .Put(new CameraAnchor { Horizonal = side, Vertical = CameraAnchor.SideVertical.Top });
        // Title and rank panel both begin at x 0 and overlap; the component gets each as a
        // container of its own.
        var left = Corner(CameraAnchor.SideHorizonal.Left, Group("Texts", title, rankInfo), back);
        var right = Corner(CameraAnchor.SideHorizonal.Right, info, menu);

        var header = new ScreenLayerHeader
        {
            RankLabel = rank,
            PlayerName = player,
            ExpLabel = exp,
            RankGauge = gauge,
            CoinLabel = coin.GetBelow<LabelNumber>()!,
            StarLabel = star.GetBelow<LabelNumber>()!,
            HeaderBackButton = back,
            HeaderMenuButton = menu,
            ScreenName = name,
            ScreenSubName = subName,
            ScreenInfoContainer = title,
            RankContainer = rankInfo,
            MainInfoContainer = info,
            StaminaViewInstantiator = stamina,
            TweenAnchors = [left, right],
        };
        menu.Calls(header.OnClickMenuListButton);
        return Group("Header", left, right).Add(new Panel()).Add(header);
    }

    /// <summary>A dark chip with a sign and a number.</summary>
    static SceneObject Purse(string name, string icon, float width)
    {
        var chip = Picture(name, "plate_dark", width, 40);
        // At width 166 the number ends at x 67 and may reach back 104 units, to -37, clear of the
        // icon centred at -63.
        var number = Number("Number", Type.Strong.In(Palette.Paper)).At(width / 2 - 16, 0);
        number.Label.ToTheLeft().Within(width - 62);
        chip.Object.AddChildren(Picture("Icon", icon).Object.At(20 - width / 2, 0).Sized(0.78f), number);
        return chip;
    }
}
