/*
 * Shows one area of the world map as an icon that can be tapped, with a lock or with balloons that
 * take turns. SetupArea gives it its area and pictures once, while Initialize resets its look and
 * lock at each refresh. CreateBalloon has to come after Initialize, which throws the earlier
 * balloons away. OnUpdate then rotates the balloons, and a tap plays a short animation before it
 * is passed on through OnAreaChange.
 */
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>An area on the world map: its building and name, a lock or the faces of those who talk there.</summary>
public sealed class WorldMapArea : Component, ITemplate
{
    const float Side = 280, SwitchSeconds = 3, BalloonSize = 0.56f;

    /// <summary>The characters who have a face for the balloons.</summary>
    const uint iconRangeMin = 1, iconRangeMax = 25;

    static readonly Color Locked = ColorUtility.GetColorWithHex(128, 128, 128, 255);

    readonly UITextureLoader areaTextureLoader = LoadedPicture("Picture", Side, Side);
    /// <summary>
    /// Kept hidden: it is loaded for its texture, which the map hands to the effect that changes
    /// the area.
    /// </summary>
    readonly UITextureLoader areaMaskLoader = LoadedPicture("Mask", Side, Side).Hidden();
    readonly Label labelName = Label("Name", Type.Strong.Sized(22)).Within(150);
    readonly SceneObject balloonParent = Group("Balloons").At(0, 104);
    /// <summary>
    /// Narrower than the picture, 230 against 280.
    /// </summary>
    readonly BoxCollider collider = new() { Size = new(Side - 50, Side) };

    readonly Label opensLabel = Label("Opens", Type.Strong.Sized(15).In(Palette.Paper)).Within(176).At(0, -142);
    readonly SceneObject lockContainer;

    /// <summary>
    /// Off until the first tap, when OnClickArea enables it.
    /// </summary>
    readonly Animator animator = new()
    {
        Controller = new AnimatorController(new Clip("SymbolTap", 0.3f).Scale("Picture", (0, 1), (0.08f, 1.12f), (0.3f, 1, Ease.BackOut))),
        Enabled = false,
    };

    readonly List<ActionSetInfoBalloon> balloons = [];
    /// <summary>
    /// Index in balloons of the one on show; it is valid only while the list isn't empty.
    /// </summary>
    int showPat;
    float switchTimer;

    /// <summary>
    /// The lock is put together here because a field initializer couldn't use opensLabel.
    /// </summary>
    WorldMapArea() => lockContainer = Group("Lock",
        Picture("Plate", "plate_dark", 64, 64),
        Picture("Sign", "thin_lock", 40, 40),
        Picture("OpensPlate", "leaning_small", 200, 30).Tinted(Palette.Ink2).At(0, -142),
        opensLabel).At(0, -10);

    public uint AreaId { get; private set; }

    public Image AreaTexture => areaTextureLoader.Texture;

    /// <summary>The building's silhouette.</summary>
    public Image AreaMaskTexture => areaMaskLoader.Texture;

    /// <summary>
    /// Null for a locked area, in which case a tap goes no further than the animation.
    /// </summary>
    public Action<WorldMapArea>? OnAreaChange { get; set; }

    public static SceneObject Template()
    {
        var area = new WorldMapArea();
        var sign = Group("Sign", Picture("Plate", "plate", 176, 44), area.labelName).At(0, -112);
        return Group("Area", area.areaTextureLoader, area.areaMaskLoader, sign, area.lockContainer, area.balloonParent)
            .Add(area.collider).Add(new VaskUIButton { ClickSE = ClickSEType.Decide1 }.Calls(area.OnClickArea))
            .Add(area.animator).Add(area);
    }

    /// <summary>
    /// The number is padded to three digits, so area 3 loads area_icon003. The warehouse uses it
    /// for its area picture too.
    /// </summary>
    public static void LoadIcon(UITextureLoader loader, uint areaId) =>
        loader.Load(AssetBundleNames.WorldMapBundleName, $"area_icon{areaId:D3}");

    /// <param name="dragReceiver">Drags and pinches that begin on the icon go where this trigger's go.</param>
    public void SetupArea(MasterArea master, GestureTrigger dragReceiver)
    {
        (AreaId, labelName.Text) = (master.areaId, master.areaName ?? "");
        opensLabel.Text = Word("worldMap_opens", master.OpeningChapter());
        LoadIcon(areaTextureLoader, AreaId);
        areaMaskLoader.Load(AssetBundleNames.WorldMapBundleName, $"area_mask{AreaId:D3}");
        MapTaps.AddTrigger(Object, dragReceiver);
    }

    public void Initialize(bool isUnlockArea)
    {
        // The objects and the list are emptied together, and the index goes back to 0, or OnUpdate
        // would fade balloons that are gone.
        balloonParent.DestroyChildren();
        balloons.Clear();
        (showPat, switchTimer) = (0, 0);
        // They grow from their tails once the map has come, one area after the other.
        balloonParent.Sized(0).ScaleTo(BalloonSize, 0.2f, Ease.BackOut).After(0.3f + 0.07f * AreaId).Named("Grow");
        (AreaTexture.Color, labelName.Color) = isUnlockArea ? (Color.White, Palette.Ink) : (Locked, Palette.Ink3);
        (lockContainer.Active, collider.Enabled) = (!isUnlockArea, isUnlockArea);
    }

    /// <summary>The first balloon shows at once; the others wait for their turn.</summary>
    public void CreateBalloon(uint[] characterIds, bool isNew)
    {
        // One character without a face drops the whole balloon: ids 3 and 30 give none.
        if (characterIds.Any(id => id is < iconRangeMin or > iconRangeMax))
            return;
        var balloon = WidgetUtil.InstantiateTemplate(ActionSetInfoBalloon.Template, balloonParent, nameof(ActionSetInfoBalloon))
            .Get<ActionSetInfoBalloon>()!;
        balloon.Setup(characterIds, isNew);
        // Tested before the balloon is added, so the count is 0 only for the first.
        balloon.Object.Active = balloons.Count == 0;
        balloons.Add(balloon);
    }

    /// <summary>
    /// Holds until the next Initialize, which sets the collider by the lock again.
    /// </summary>
    public void DisableTap() => collider.Enabled = false;

    public void OnClickArea()
    {
        animator.Enabled = true;
        // Plays from time 0, so a second tap during the animation starts it over.
        animator.Play("SymbolTap", 0f);
        OnAreaChange?.Invoke(this);
    }

    protected override void OnUpdate()
    {
        // The timer is added to only when there are two or more balloons, as the left test ends
        // the condition first.
        if (balloons.Count < 2 || (switchTimer += Time.Delta) < SwitchSeconds)
            return;
        // Fades the old balloon before the index moves on; with three balloons the index goes 0,
        // 1, 2, 0.
        balloons[showPat].FadeOut(0.2f, 0);
        (showPat, switchTimer) = ((showPat + 1) % balloons.Count, 0);
        balloons[showPat].FadeIn(0.1f, 0.2f);
    }
}
