/*
 * Shows one band with the player's rank and progress, and works as a button that can be marked as
 * selected. Template builds the parts and adds the button; Setup then loads the pictures and fills
 * in rank, gauge and remaining experience. Without a next rank changeShowMax takes over the gauge
 * and the text. The selector that owns the cells sets IsSelect.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>A band as a leaning poster: its logo, the player's rank with it, and the experience to the next rank.</summary>
public sealed class BandSelectorCell : Component
{
    const float PosterWidth = 314, PosterHeight = 564;

    /// <summary>The left and right edge of the words at the poster's foot.</summary>
    const float Left = -118, Right = 72;

    readonly UITextureLoader poster = LoadedPicture("Poster", PosterWidth, PosterHeight);
    readonly UITextureLoader logoLoader = BandLogo(226);
    readonly Label rank = Label("Rank", Type.Page.Sized(34).In(Palette.Paper)).ToTheLeft();
    readonly Label restLabel = Label("RestCaption", Type.Caption.Sized(14).In(Palette.Paper), Word("story_toNextRank")).ToTheRight();
    readonly Label rest = Label("Rest", Type.Strong.Sized(15).In(Palette.Paper)).ToTheLeft();
    /// <summary>
    /// The width follows from the edges of the words: 72 - (-118) = 190.
    /// </summary>
    readonly GaugeController expGauge = Gauge("Gauge", Right - Left, 12);
    readonly UITextureLoader selectCursor = LoadedPicture("Cursor", PosterWidth, PosterHeight).Hidden();

    public MasterBand? Master { get; private set; }

    /// <summary>Null for a band with which the player has no rank yet.</summary>
    public UserBandRank? UserData { get; private set; }

    /// <summary>
    /// Zero before Setup, or if the master data doesn't know the band.
    /// </summary>
    public uint BandId => Master?.bandId ?? 0;

    /// <summary>
    /// Looked up on the cell's own object, where Template has put it.
    /// </summary>
    public VaskUIButton Button => Get<VaskUIButton>()!;

    /// <summary>
    /// The cursor's active flag is the only record of the selection, so showing or hiding the
    /// cursor elsewhere would change it.
    /// </summary>
    public bool IsSelect
    {
        get => selectCursor.Object.Active;
        set
        {
            selectCursor.Object.Active = value;
            Object.ScaleTo(value ? 1.03f : 1, 0.15f, Ease.BackOut).Named("Select");
        }
    }

    public static BandSelectorCell Template(string name)
    {
        var cell = new BandSelectorCell();
        cell.expGauge.Get<Sprite>()!.Alpha = 0.3f;
        return Group(name,
            cell.poster,
            cell.selectCursor,
            cell.logoLoader.At(20, 186),
            Label("RankCaption", Type.Strong.Sized(15).In(Palette.Paper), Word("story_bandRank")).ToTheRight().At(Left + 2, -196),
            cell.rank.At(Right + 4, -192),
            cell.expGauge.At((Left + Right) / 2, -223),
            cell.restLabel.At(Left - 2, -245),
            cell.rest.At(Right - 2, -245))
            .Add(new BoxCollider { Size = new(240, 532) }).Add(new VaskUIButton { ClickSE = ClickSEType.Decide1 }).Put(cell);
    }

    public void Setup(uint bandId, bool loadLogoTexture)
    {
        Master = MasterDataManager.Instance.GetMasterBand(bandId);
        UserData = UserDataManager.Instance.BandRankMap?.Get(bandId);
        poster.Load(AssetBundleNames.GetBandImageBundleName(bandId), "poster");
        selectCursor.Load("band/image/common", "posterCursor");
        if (loadLogoTexture && Master != null)
            logoLoader.LoadLogo(Master.resourceId);

        // A band without a rank entry counts as rank 1 with no experience.
        var (reached, exp) = (UserData?.bandRank ?? 1, UserData?.exp ?? 0);
        // The row of the following rank holds the goal: at rank 1 that is row 2. A missing row, or
        // a missing table, is treated as the highest rank.
        var next = MasterDataManager.Instance.GetMasterBandExpTableMap()?.Get(reached + 1);
        rank.Text = $"{reached}";
        expGauge.GaugeSpriteName = UserGameDataUtility.GetBandGaugeSpriteName(bandId);
        restLabel.Object.Active = next != null;
        if (next == null)
        {
            changeShowMax();
            return;
        }
        // The gauge runs from 0 to the next rank's experience. With 500 needed and 120 gained it
        // stands at 120, and the text below says 380.
        expGauge.Init(GaugeType.EndMask, 0, next.exp, exp);
        rest.Text = $"{(long)next.exp - exp:N0}";
    }

    /// <summary>
    /// Lets a caller that passed false for loadLogoTexture supply the logo itself.
    /// </summary>
    public void SetLogoTexture(Texture? texture) => logoLoader.Texture.Texture = texture;

    void changeShowMax()
    {
        // A value of 1 in a range from 0 to 1 draws a full gauge without needing a table row.
        expGauge.Init(GaugeType.Normal, 0, 1, 1);
        SceneObjectUtility.ChangeLabelEffect(rest, TextEffect.Outline, ColorUtility.WHITE_ALPHA_1, ColorUtility.GetVaskBlack(), 1.5f);
        rest.Text = Word("word_max");
    }
}
