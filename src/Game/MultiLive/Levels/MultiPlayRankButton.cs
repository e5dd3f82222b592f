/*
 * Draws one level of rooms as a button with a picture, texts and a lock, and the corner ribbon of
 * a weekly level. Template puts the object tree together, and Init then fills it from the level's
 * data, so a button needs both before it is shown. The carousel does this, adds its click handler
 * to Button, hangs the ribbon under OptionalRoot and switches the glow through setSelectGuide. A
 * lock changes only the look and IsLocked; Init leaves Button as it is, so what a tap on a locked
 * level does is up to the carousel.
 */
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>A level of rooms in the carousel: its picture, its name, what it pays and what it asks of a deck.</summary>
public sealed class MultiPlayRankButton : Component, ITemplate
{
    const float Width = 322, Height = 342;

    readonly UITextureLoader textureLoader = LoadedPicture("Picture", Width, Height);
    readonly Sprite selectGuideTexture = Picture("Guide", "glow", 620, 620).Tinted(Palette.Sun).Hidden();
    readonly SceneObject lockRoot = Group("Lock", Picture("Disc", "song_dot", 92, 92).Tinted(Palette.Night.WithAlpha(0.8f)),
        Picture("Sign", "thin_lock", 48, 48)).At(4, 40);
    readonly Label nameLabel = Lettered("Name", 32).At(-12, -100);
    readonly Label bonusLabel = Lettered("Bonus", 19).Tinted(Palette.Sun).At(-14, -136);
    readonly Label playableTotalParamLabel = Label("Required", Type.Strong.Sized(18).In(Palette.Paper)).Within(180);
    readonly Sprite totalPalamRoot = Picture("Requirement", "plate_dark", 210, 36).At(24, 134);

    public VaskUIButton Button { get; } = new();

    /// <summary>Where decorations go: the upper left corner.</summary>
    public SceneObject OptionalRoot { get; } = Group("Optional").At(-86, 124);

    /// <summary>A weekly level has one too.</summary>
    public MasterMultiLiveDifficulty MultiLiveDifficultyMaster { get; private set; } = new();

    /// <summary>
    /// Null for an everyday level. The carousel tells the two kinds apart by this when it lists its
    /// weekly levels.
    /// </summary>
    public MasterWeeklyMultiLiveDifficulty? WeeklyMultiLiveDifficultyMaster { get; private set; }

    public bool IsLocked { get; private set; }

    public static SceneObject Template()
    {
        var cell = new MultiPlayRankButton();
        // The label hangs under the plate, so switching the plate off in Init hides the text with
        // it.
        cell.totalPalamRoot.Object.AddChild(cell.playableTotalParamLabel);
        var button = Group("Button",
            cell.selectGuideTexture,
            cell.textureLoader,
            cell.lockRoot,
            cell.nameLabel,
            cell.bonusLabel,
            cell.totalPalamRoot,
            cell.OptionalRoot);
        // The touch area has the size of the picture, 322 by 342, so the glow, which is 620 wide,
        // doesn't widen it.
        return Group("RankButton", button.Add(new BoxCollider { Size = new(Width, Height) }).Add(cell.Button)).Add(cell);
    }

    /// <param name="isEnableButton">Whether the deck reaches the level's requirement.</param>
    public void Init(MasterMultiLiveDifficulty level, MasterWeeklyMultiLiveDifficulty? weekly, bool isEnableButton)
    {
        (MultiLiveDifficultyMaster, WeeklyMultiLiveDifficultyMaster, IsLocked) = (level, weekly, !isEnableButton);
        nameLabel.Text = level.difficulty ?? "";
        // A rate of exactly 1 changes nothing and so reads as no bonus, as does a lower one.
        bonusLabel.Text = level.bonusRate > 1 ? Word("roomLevel_bonus", level.bonusRate) : Word("roomLevel_noBonus");
        // A level that asks for 0 shows no plate; the text set below is then out of sight.
        totalPalamRoot.Object.Active = level.requiredTotalParam > 0;
        playableTotalParamLabel.Text = Word("roomLevel_required", level.requiredTotalParam);
        lockRoot.Active = IsLocked;
        textureLoader.Texture.Color = IsLocked ? Palette.Ink2 : Color.White;
        // A weekly level names its picture itself, while an everyday one gets it by id: level 3
        // loads "room3" from the common bundle.
        if (weekly != null)
            textureLoader.Load(AssetBundleNames.RoomImageWeeklyBundleName, weekly.resourceName ?? "");
        else
            textureLoader.Load(AssetBundleNames.RoomImageCommonBundleName, $"room{level.id}");
    }

    public void setSelectGuide(bool isShown) => selectGuideTexture.Object.Active = isShown;

    static Label Lettered(string name, float size) =>
        Label(name, Type.Page.Sized(size).In(Palette.Paper)).Within(236).Outlined(Palette.Night, 3);
}

/// <summary>The corner ribbon that names a weekly level's day.</summary>
public sealed class RankButtonWeeklyDecoration : Component, ITemplate
{
    readonly UITextureLoader rebbonTexLoader = LoadedPicture("Ribbon", 92, 92);

    public static SceneObject Template()
    {
        var ribbon = new RankButtonWeeklyDecoration();
        return ribbon.rebbonTexLoader.Object.Add(ribbon);
    }

    public void Init(uint dayOfWeek) => rebbonTexLoader.Load(AssetBundleNames.RoomImageWeeklyBundleName, $"icon_corner_room_{dayOfWeek}");
}
