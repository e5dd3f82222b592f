using System.Numerics;
using Lanelight.Gacha;
using static Lanelight.Frame.CameraAnchor;

namespace Lanelight.Home;

partial class ScreenLayerHome : IMenuScreen
{
    const float TileY = 82, TileStep = 142, LiveY = 101, LiveSize = 0.72f, RoundX = 62, RoundStep = 106;
    const string Face = "Face", LivePicture = "live";

    /// <summary>How far the tiles reach up from the view's lower edge, with a little air above the highest, the live button.</summary>
    static readonly Lazy<float> TilesHeight = new(static () => LiveY + LiveSize * Art.Image(LivePicture)!.Height / 2 + 4);

    /// <summary>The banner's dots hang so far below it. The town's small signs keep clear of them, too.</summary>
    public const float BannerDots = 18;

    /// <summary>So far below the view's upper edge end the header, the area's name and the banner.</summary>
    public static readonly float[] ClearFrom = [80, 146, 236];

    public static ScreenLayerData Record { get; } = new(MenuScreenType.Home, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.ShowWithAnimation,
        DisplayHeaderBackButton = HeaderBackButtonDisplay.Hide,
        DisplayHeaderMenuButton = HeaderMenuButtonDisplay.Show,
        DisplayHeaderScreenName = HeaderScreenNameDisplay.Hide,
    };

    /// <summary>From where to where nothing covers the town, so far below the view's upper edge; in units from the middle.</summary>
    public static (float Left, float Right) ClearWidth(float belowTop) =>
        (belowTop < ClearFrom[1] ? -340 : -556, belowTop < ClearFrom[0] ? 128 : belowTop < ClearFrom[2] ? 222 : 661);

    /// <summary>The place nearest to this one, both from the middle of the view, where nothing covers something of that size.</summary>
    public static Vector2 ClearPlace(Vector2 place, Vector2 size)
    {
        var (half, nearest) = (size / 2, new Vector2(float.PositiveInfinity));
        foreach (var top in ClearFrom)
        {
            var part = ClearBelow(top);
            var clear = Vector2.Clamp(place, new Vector2(part.Left, part.Bottom) + half, new Vector2(part.Right, part.Top) - half);
            if (Vector2.DistanceSquared(place, clear) < Vector2.DistanceSquared(place, nearest))
                nearest = clear;
        }
        return nearest;
    }

    /// <summary>1 for what stands free, and less the further it is behind the buttons: what points at it goes with it.</summary>
    public static float ShareInSight(Vector2 place, Vector2 size)
    {
        const float Near = 24, Far = 72;
        return Math.Clamp((Far - Vector2.Distance(place, ClearPlace(place, size))) / (Far - Near), 0, 1);
    }

    /// <summary>The largest box below one of <see cref="ClearFrom"/> where nothing covers the town; in units from the middle.</summary>
    public static Box ClearBelow(float top)
    {
        var (left, right) = ClearWidth(top);
        return new(left, TilesHeight.Value - Display.ActiveHeight / 2, right - left, Display.ActiveHeight - TilesHeight.Value - top);
    }

    /// <summary>Everything keeps to the corners of the view, so that the town shows in the middle.</summary>
    static SceneObject Template()
    {
        var home = new ScreenLayerHome
        {
            btnNotice = Round("News", "round_notice", "home_button_notice").At(RoundX, -150),
            btnPresent = Round("Presents", "round_present", "home_button_present").At(RoundX, -150 - RoundStep),
            btnMission = Round("Goals", "round_mission", "home_button_mission").At(RoundX, -150 - 2 * RoundStep),
            btnWarehouse = Round("Warehouse", "round_warehouse", "home_button_warehouse").At(RoundX, -150 - 3 * RoundStep),
            btnWorldMap = Tile("World", "tile_map", "home_button_worldMap").At(96, TileY),
            btnStory = Tile("Stories", "tile_story", "home_button_story").At(-438 - 2 * TileStep, TileY),
            btnGacha = Tile("Gacha", "tile_gacha", "home_button_gacha").At(-438 - TileStep, TileY),
            btnBand = Tile("Band", "tile_band", "home_button_band").At(-438, TileY),
            btnLive = Way("Live", LiveFace()).At(-192, LiveY),
            unreadStoryBadge = Badge("Badge").At(62, 48),
            presentBoxBadge = Badge("Badge").At(25, 25),
            gachaBadge = HomeGachaBadge.Template().At(8, 62),
            nickNameChanger = NickNameChange.Template().At(308, 52),
            areaInfo = HomeAreaInfo.Template().At(124, -122),
            homeBanner = HomeBanner.Template().At(-229, -160),
        };
        home.btnStory.Calls(OnClickStory).Object.Child(Face)!.AddChild(home.unreadStoryBadge);
        home.btnPresent.Calls(home.OnClickPresent).Object.Child(Face)!.AddChild(home.presentBoxBadge);
        home.btnNotice.Calls(home.OnClickNotice);
        home.btnMission.Calls(OnClickMission);
        home.btnWarehouse.Calls(OnClickAreaItemWarehouse);
        home.btnWorldMap.Calls(OnClickMap);
        home.btnGacha.Calls(OnClickGacha).Object.Child(Face)!.AddChild(home.gachaBadge);
        home.btnBand.Calls(OnClickBand);
        home.btnLive.Calls(OnClickLive).Sounds(ClickSEType.Decide2);
        return Group("Home", Group("ComponentRoot",
            Corner(SideHorizonal.Left, SideVertical.Top, home.areaInfo,
                home.btnNotice, home.btnPresent, home.btnMission, home.btnWarehouse),
            Corner(SideHorizonal.Right, SideVertical.Top, home.homeBanner),
            Corner(SideHorizonal.Left, SideVertical.Bottom, home.btnWorldMap, home.nickNameChanger),
            Corner(SideHorizonal.Right, SideVertical.Bottom, home.btnStory, home.btnGacha, home.btnBand, home.btnLive))).Add(home);
    }

    static SceneObject Corner(SideHorizonal across, SideVertical up, params SceneObject[] parts) =>
        Group($"{across}{up}", parts).Add(new CameraAnchor { Horizonal = across, Vertical = up });

    static VaskUIButton Tile(string name, string picture, string textKey) =>
        Way(name, Picture(Face, picture).Object.AddChild(Label("Label", Type.Strong.Sized(19), Word(textKey)).Within(110).At(-5, -29)));

    static SceneObject LiveFace() => Picture(Face, LivePicture).Object.Sized(LiveSize)
        .AddChild(Label("Label", Type.Strong.Sized(18).In(Palette.Paper), Word("home_button_live")).Within(220).At(-88, -66))
        .AddChild(Picture("Light", "glow", 150, 70).Tinted(Palette.Paper.WithAlpha(0)))
        .Add(new Animator { Controller = new AnimatorController(LightDownTheLanes()) });

    static Clip LightDownTheLanes() => new Clip("Light", 4, loops: true)
        .Move("Light", (1, new Vector2(152, 84)), (1.9f, new Vector2(146, -72), Ease.QuadIn))
        .Scale("Light", (1, 0.25f), (1.9f, 1, Ease.QuadIn))
        .Fade("Light", (1, 0), (1.2f, 1), (1.75f, 1), (1.9f, 0));

    /// <summary>A round sign over its name, which takes taps too.</summary>
    static VaskUIButton Round(string name, string picture, string textKey)
    {
        const float NameHeight = 20;
        var label = Label("Label", Type.Strong.Sized(15), Word(textKey)).At(0, -44).Outlined(Palette.Paper, 2.5f);
        var button = Way(name, Picture(Face, picture).Object.AddChild(label));
        var reach = button.Get<BoxCollider>()!;
        (reach.Offset, reach.Size) = (new(0, -NameHeight / 2), reach.Size + new Vector2(0, NameHeight));
        return button;
    }

    /// <summary>Only the face moves and shrinks: the button itself stays where fingers and the tutorial's arrow expect it.</summary>
    static VaskUIButton Way(string name, SceneObject face)
    {
        var picture = face.Get<Sprite>()!;
        var pressed = Picture("Pressed", picture.ImageName).Tinted(Palette.Pink.WithAlpha(0.25f)).Hidden();
        face.AddChild(pressed);
        return Group(name, face).Add(new BoxCollider { Size = picture.Size * face.Scale })
            .Put(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 });
    }

    /// <summary>The tiles come in from the right one after the other, the live button last.</summary>
    void SlideInTiles()
    {
        VaskUIButton[] tiles = [btnStory, btnGacha, btnBand, btnLive];
        for (var i = 0; i < tiles.Length; i++)
        {
            var face = tiles[i].Object.Child(Face)!.At(160, 0);
            face.Jump();
            face.MoveTo(default, 0.3f, Ease.CubicOut).After(0.04f * i).Named("SlideIn");
        }
    }
}
