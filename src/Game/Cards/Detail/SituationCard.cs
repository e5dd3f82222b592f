using System.Numerics;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.SituationSpecialTrainingResourceStatus;

namespace Lanelight.Cards;

public enum SituationExpandMode { Normal, Expand }

/// <summary>The large picture of the card detail. It holds both of a card's pictures, and can grow to fill the screen.</summary>
public sealed class SituationCard : Component
{
    const float SmallScale = 752 / OnCardInfo.Width, Seconds = 0.3f;
    const float PictureWidth = OnCardInfo.Width - 2 * OnCardInfo.Inset, PictureHeight = OnCardInfo.Height - 2 * OnCardInfo.Inset;

    static readonly Vector2 SmallPlace = new(-267, -8);

    bool isMoving;

    /// <summary>The deck editor switches the menu off while the main deck lacks a member, also for the details opened from there.</summary>
    bool isMenuOffered;

    public required UITextureLoader CardImageTextureLoader { get; init; }

    /// <summary>Unseen, like the next: they only hold their pictures.</summary>
    public required UITextureLoader NormalTextureLoader { get; init; }

    public required UITextureLoader AfterTrainingTextureLoader { get; init; }

    public required OnCardInfo OnCardInfo { get; init; }

    public required SceneObject LoadingObject { get; init; }

    /// <summary>Covers the screen while the picture does.</summary>
    public required VaskUIButton SituationReductionButton { get; init; }

    public SituationExpandMode ExpandMode { get; private set; }

    /// <summary>Which of the two pictures shows.</summary>
    public SituationSpecialTrainingResourceStatus Illust { get; private set; }

    public static SituationCard Template()
    {
        var shrink = Group("Corner", Picture("Round", "round_normal"), Picture("Sign", "thin_shrink").Tinted(Palette.Ink))
            .Put(new CameraAnchor { Horizonal = CameraAnchor.SideHorizonal.Left, Vertical = CameraAnchor.SideVertical.Bottom });
        foreach (var part in shrink.Object.Children)
            part.At(46, 44);
        var card = new SituationCard
        {
            CardImageTextureLoader = Holder("Picture"),
            NormalTextureLoader = Holder("Normal").Hidden(),
            AfterTrainingTextureLoader = Holder("Trained").Hidden(),
            OnCardInfo = OnCardInfo.Template().Get<OnCardInfo>()!,
            LoadingObject = LoadingLanes("Loading", 2),
            SituationReductionButton = Group("ReductionButton", shrink).Add(new BoxCollider { Size = new(1500, 1100) })
                .Put(new VaskUIButton { ClickSE = ClickSEType.Cancel }),
        };
        card.SituationReductionButton.Calls(card.OnClickSituationReductionButton);
        card.CardImageTextureLoader.Object.Add(new BoxCollider())
            .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 }).Calls(card.OnClickSituationExpandButton);
        var face = Group("Face",
            Plate("Plate", PictureWidth, PictureHeight),
            card.LoadingObject,
            card.CardImageTextureLoader,
            card.OnCardInfo);
        return Group("Card", face, card.NormalTextureLoader, card.AfterTrainingTextureLoader, card.SituationReductionButton).Put(card);
    }

    SceneObject Face => OnCardInfo.Object.Parent!;

    static VaskUIButton? MenuButton =>
        ScreenManager.Instance.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.HeaderMenuButton;

    /// <summary>Shows the picture that the player has chosen, small.</summary>
    /// <param name="onBothLoaded">Called when the card has a trained picture, and both are there.</param>
    public void Load(UserSituation owned, MasterCharacterSituation card, Action onBothLoaded)
    {
        Clear();
        OnCardInfo.Prepare(card);
        Illust = owned.illust == nameof(after_training) ? after_training : normal;
        var bundle = AssetBundleNames.GetCharacterResourceSetBundleName(card.resourceSetName ?? "");
        CardImageTextureLoader.Load(bundle, $"card_{Illust}", onFinishCharaImageLoad, _ => ShowFrame());

        void ShowFrame()
        {
            OnCardInfo.SetInfo(card.situationId, owned);
            (OnCardInfo.Object.Active, LoadingObject.Active) = (true, false);
        }

        void onFinishCharaImageLoad(ItemElement _)
        {
            ShowFrame();
            NormalTextureLoader.Load(bundle, $"card_{normal}", onFinishNormalImageLoad);
        }

        void onFinishNormalImageLoad(ItemElement _)
        {
            if (SituationUtility.IsTrained(owned))
                AfterTrainingTextureLoader.Load(bundle, $"card_{after_training}", _ => onBothLoaded());
        }
    }

    /// <summary>Puts one of the two held pictures on screen.</summary>
    public void Show(SituationSpecialTrainingResourceStatus illust)
    {
        Illust = illust;
        CardImageTextureLoader.Texture.Texture = (illust == normal ? NormalTextureLoader : AfterTrainingTextureLoader).Texture.Texture;
    }

    /// <summary>Lets go of the pictures, and is small again.</summary>
    public void Clear()
    {
        CardImageTextureLoader.ClearTexture();
        NormalTextureLoader.ClearTexture();
        AfterTrainingTextureLoader.ClearTexture();
        OnCardInfo.Fade(0, 0, 1, 1);
        (OnCardInfo.Object.Active, LoadingObject.Active, SituationReductionButton.Object.Active) = (false, true, false);
        Face.StopTweens();
        Place(0);
        (ExpandMode, isMoving) = (SituationExpandMode.Normal, false);
    }

    public void OnClickSituationExpandButton()
    {
        if (CardImageTextureLoader.FileName == "" || ExpandMode != SituationExpandMode.Normal)
            return;
        (ExpandMode, isMoving, SituationReductionButton.Object.Active) = (SituationExpandMode.Expand, true, true);
        isMenuOffered = MenuButton?.Enabled == true;
        ScreenManager.Instance.HideHeader(isAnimate: true);
        ScreenManager.Instance.DisableHeaderButton();
        OnCardInfo.Fade(0.2f, 0, 1, 0);
        Face.Animate(0, 1, Seconds, Place, Ease.CubicOut).Then(() => isMoving = false);
    }

    public void OnClickSituationReductionButton()
    {
        if (isMoving || ExpandMode != SituationExpandMode.Expand)
            return;
        (isMoving, SituationReductionButton.Object.Active) = (true, false);
        OnCardInfo.Fade(0.2f, 0.2f, 0, 1);
        Face.Animate(1, 0, Seconds, Place, Ease.CubicOut).Then(OnFinishCardReductionAnimation);
    }

    protected override void OnUpdate()
    {
        if (BackKey.WentDown)
            OnClickSituationReductionButton();
    }

    /// <summary>A screen that is left with its picture large gives the header back.</summary>
    protected override void OnDisable()
    {
        if (ExpandMode == SituationExpandMode.Expand && ScreenManager.IsExistInstance)
            OnFinishCardReductionAnimation();
    }

    static UITextureLoader Holder(string name) => Group(name).Add(new Image { Width = PictureWidth, Height = PictureHeight })
        .Put(new UITextureLoader { DoCache = false, AdjustTextureSize = false, UnloadAssetBundle = false });

    void OnFinishCardReductionAnimation()
    {
        (ExpandMode, isMoving) = (SituationExpandMode.Normal, false);
        ScreenManager.Instance.ShowHeader(isAnimate: true);
        ScreenManager.Instance.EnableHeaderButton();
        MenuButton?.Enabled = isMenuOffered;
    }

    /// <summary>
    /// From small, at 0, to filling the view. A view that is lower than the picture loses mostly its foot, away from the face.
    /// </summary>
    void Place(float share)
    {
        const float LargeScale = 1.025f;
        var spare = PictureHeight * LargeScale - Display.ActiveHeight;
        var place = Between.At(SmallPlace, new(0, -0.4f * spare), share);
        Face.At(place.X, place.Y).Sized(Between.At(SmallScale, LargeScale, share));
    }
}
