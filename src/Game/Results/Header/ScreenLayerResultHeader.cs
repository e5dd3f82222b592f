using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Play;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>
/// What stays from the result to the last reward: the song's strip with its clear mark, the rank's letter, and the hall
/// behind the screens.
/// </summary>
public sealed class ScreenLayerResultHeader : ScreenLayer, IMenuScreen
{
    const float HallFade = 0.25f;

    /// <summary>Where the letter stands unless a screen has room for it, measured from the middle of the upper edge.</summary>
    static readonly Vector2 Dock = new(580, -47);

    /// <summary>The painted light bursts out behind the rank's letter, in every window.</summary>
    const float BurstX = -250;

    SceneObject? hall;

    public static ScreenLayerData Record => new(MenuScreenType.ResultHeader, DisplayLayerType.Layer_Header, Template)
    {
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        EnableTapScreenAnimation = true,
    };

    /// <summary>None unless it shows.</summary>
    public static ScreenLayerResultHeader? Shown => ScreenManager.Instance.IsActiveScreen(MenuScreenType.ResultHeader)
        ? ScreenManager.Instance.GetLayerComponent<ScreenLayerResultHeader>(MenuScreenType.ResultHeader)
        : null;

    public required UITextureLoader Jacket { get; init; }
    public required Label MusicTitleLabel { get; init; }
    public required Sprite DifficultyBackgroundSprite { get; init; }
    public required Label DifficultyLabel { get; init; }
    public required MusicLevelController LevelController { get; init; }
    public required SceneObject NotClearStar { get; init; }
    public required Animator ClearStarAnimator { get; init; }
    public required Animator FullComboStarAnimator { get; init; }
    public required ScoreRankIconAnimator ScoreRankIconAnimator { get; init; }

    /// <summary>Adds it beside the current screen, ready to be set up.</summary>
    public static ScreenLayerResultHeader Add()
    {
        ScreenManager.Instance.AddScreen(MenuScreenType.ResultHeader);
        return Shown!;
    }

    /// <summary>Takes it away with the blur behind it, on any way out of the results.</summary>
    public static void Dismiss()
    {
        ScreenManager.Instance.RemoveScreen(MenuScreenType.ResultHeader);
        ScreenManager.Instance.DettachBlurCoverBg(0.5f);
    }

    /// <summary>The difficulty is that of the play.</summary>
    public void SetupMusicInfo(uint musicId, ClearStatus clearStatus)
    {
        var difficulty = MusicUtility.ConvertStringToDifficulty(RhythmGameStartData.Instance.Difficulty);
        MusicTitleLabel.Text = MasterMusicUtil.GetMusicData(musicId)?.Title ?? "";
        Jacket.Load(MasterMusicUtil.GetJacketAssetBundleName(musicId), MasterMusicUtil.JACKET_THUMB_NAME);
        LevelController.SetMusicLevel(MasterMusicUtil.GetMusicDifficultyList(musicId), difficulty);
        ResultTemplates.ShowDifficulty(DifficultyBackgroundSprite, DifficultyLabel, difficulty);
        ShowStar(clearStatus);
    }

    /// <summary>Veils and blurs the hall, so that the plates in front of it stand out. The cover behind it is blurred at once, unseen.</summary>
    public void ShowBackground(bool shouldShow)
    {
        if (hall?.Child("Party")!.Get<FastImageBlurController>() is not { } blur)
            return;
        hall.Child("Background")!.FadeTo(shouldShow ? 0.16f : 0, 1, Ease.QuadOut).Named("Dim");
        if (shouldShow)
            blur.AttachFastBlur(1);
        else
            blur.DettachFastBlur(1);
    }

    /// <summary>Fades the hall away, so that the cover background shows.</summary>
    public void RemoveHall()
    {
        hall?.FadeTo(0, HallFade, Ease.Linear).Then(hall.Destroy);
        hall = null;
    }

    public void PlayRankIcon(LiveClearRank rank, bool onlyLoop) => ScoreRankIconAnimator.Play(rank, onlyLoop);

    public void SetRibbon(RhythmGamePlayMode playMode) => ScoreRankIconAnimator.SetRibbon(playMode);

    /// <param name="place">Measured from the middle of the upper edge at 16:9. In a higher window it stays with the plates.</param>
    public void MoveRankIcon(Vector2 place, float scale, float seconds = 0.35f) =>
        SendRankIcon(place - new Vector2(0, (Display.ActiveHeight - ScreenManager.ACTIVE_HEIGHT_16_9) / 2), scale, seconds);

    /// <summary>Between the leader's portrait and the score sheet.</summary>
    public void PlaceRankIconBySheet() => MoveRankIcon(new(16, -250), 0.86f);

    /// <summary>Sends the letter back to its corner.</summary>
    public void DockRankIcon() => SendRankIcon(Dock, 0.3f, 0.35f);

    /// <summary>Stamps a mark that the play has newly earned over the old one.</summary>
    public void PlayClearStatus(ClearStatus clearStatus)
    {
        if (clearStatus == ClearStatus.not_cleared)
            return;
        ShowStar(clearStatus);
        (clearStatus == ClearStatus.full_combo ? FullComboStarAnimator : ClearStarAnimator).Enabled = true;
    }

    /// <summary>The hall must lie behind the screens, so it is no child of the header.</summary>
    protected override void OnBoot()
    {
        hall = WidgetUtil.InstantiateTemplate(Hall, ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_UI), "ResultHall");
        hall.SiblingIndex = 0;
        screenBootDone();
    }

    protected override void OnExiting() => RemoveHall();

    void SendRankIcon(Vector2 place, float scale, float seconds)
    {
        ScoreRankIconAnimator.Object.MoveTo(new(place, 0), seconds, Ease.CubicOut).Named("Move");
        ScoreRankIconAnimator.Object.ScaleTo(scale, seconds, Ease.CubicOut).Named("Size");
    }

    void ShowStar(ClearStatus status)
    {
        NotClearStar.Active = status is not (ClearStatus.cleared or ClearStatus.full_combo);
        ClearStarAnimator.Object.Active = status == ClearStatus.cleared;
        FullComboStarAnimator.Object.Active = status == ClearStatus.full_combo;
    }

    static SceneObject Hall()
    {
        var party = Ground("Party", PlayArt.Picture($"Images/Result/{StageTemplates.Hall}").Texture).Object;
        party.Get<FillsView>()!.Focus = BurstX;
        return Group("ResultHall",
            party.Add(new FastImageBlurController()),
            Fill("Background", Palette.Grape.WithAlpha(0), 1500, 1100)).Add(new Panel());
    }

    static SceneObject Template()
    {
        var difficulty = Label("Text", Type.Strong.Sized(15).In(Palette.Paper)).Within(84);
        var header = new ScreenLayerResultHeader
        {
            Jacket = LoadedPicture("Jacket", 62, 62),
            MusicTitleLabel = Label("Title", Type.Heading.Sized(25)).ToTheRight().Within(370).At(-574, 15),
            DifficultyBackgroundSprite = ResultTemplates.DifficultyPlate(difficulty).At(-522, -18),
            DifficultyLabel = difficulty,
            LevelController = MusicLevelController.Template().At(-458, -18).Get<MusicLevelController>()!,
            NotClearStar = Picture("NotClear", "icon_notclear_active", 36, 35).At(-168, 0),
            ClearStarAnimator = Star("Clear", "icon_clear"),
            FullComboStarAnimator = Star("FullCombo", "icon_fullclear"),
            ScoreRankIconAnimator = ScoreRankIconAnimator.Template().At(Dock.X, Dock.Y).Sized(0.3f).Get<ScoreRankIconAnimator>()!,
        };
        var strip = Group("Song",
            Picture("Plate", "plate_page", 556, 78).At(-392, 0),
            Framed(header.Jacket.Texture).At(-620, 0),
            header.MusicTitleLabel,
            header.DifficultyBackgroundSprite,
            header.LevelController,
            header.NotClearStar,
            header.ClearStarAnimator,
            header.FullComboStarAnimator);
        var top = Group("Top", strip.At(0, -56), header.ScoreRankIconAnimator)
            .Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top });
        return Group(nameof(ScreenLayerResultHeader), top).Add(new Panel()).Add(header);
    }

    static Animator Star(string name, string image)
    {
        var stamp = new Clip("stamp", 0.5f)
            .Scale("", (0, 3), (0.25f, 0.85f, Ease.QuadIn), (0.5f, 1, Ease.BackOut))
            .Fade("", (0, 0), (0.2f, 1));
        return Picture(name, image).At(-168, 0).Object.Put(new Animator { Controller = new AnimatorController(stamp), Enabled = false });
    }
}
