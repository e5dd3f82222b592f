/*
 * Loads and shows one deck member's small figure. Load notes the card and the bundle of its
 * costume, then asks SpotAssetManager for that bundle; the answer comes to OnLoaded, which accepts
 * it only if the noted name still matches. Load, SetupSDCharacterToEmpty and OnDestroy each
 * rewrite that name, so a request under way is dropped without being cancelled.
 * DeckEditSDCharaController reads the status and the character state to decide how long to wait
 * and whom to show.
 */
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>
/// A card's member as a small figure in a menu, in the costume that they wear. About 280 high, with its feet at its object.
/// </summary>
public sealed class DeckEditSDChara : Component, ITemplate
{
    /// <summary>
    /// The order counts: DeckEditSDCharaController takes any status below Ready for still loading,
    /// so Destroy must stay above it.
    /// </summary>
    public enum ObjectStatus { None, Loading, Ready, Destroy }

    public enum SDCharacterStateType { Exist, Empty }

    public const string Wave = "chara_wave";

    string useBundleName = "";

    public required SDFigure BodySprite { get; init; }

    public required Sprite ShadowSprite { get; init; }

    public required SceneObject LoadingContainer { get; init; }

    public required VaskUIButton SDCharacterButton { get; init; }

    public uint SituationId { get; private set; }

    public uint CharacterId { get; private set; }

    /// <summary>Ready once the costume has arrived or has failed to.</summary>
    public ObjectStatus CurrentObjectStatus { get; private set; }

    public DeckMemberType MemberType { get; private set; }

    public SDCharacterStateType CharacterState { get; private set; }

    public Action<DeckEditSDChara>? OnClickCharaCallback { private get; set; }

    public static SceneObject Template()
    {
        var body = Group("Body").Put(new SDFigure());
        // The collider is 270 high and its middle is 135 up, so the area to tap runs from the feet
        // at 0 to 270.
        var chara = new DeckEditSDChara
        {
            BodySprite = body,
            ShadowSprite = Picture("Shadow", "glow", 170, 44).Tinted(Palette.Night.WithAlpha(0.55f)).Hidden(),
            LoadingContainer = LoadingLanes("Loading", 0.7f).At(0, 120).Hidden(),
            SDCharacterButton = body.Object.Add(new BoxCollider { Size = new(150, 270), Offset = new(0, 135) })
                .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 }),
        };
        // Registered under the method's own name, so renaming the method also changes the name
        // that the body knows it by.
        body.On(nameof(changeSpriteTrainingAppeal), chara.changeSpriteTrainingAppeal);
        chara.SDCharacterButton.Calls(chara.OnClickSDCharacter);
        return Group("SDChara", chara.ShadowSprite, body, chara.LoadingContainer).Add(chara);
    }

    /// <summary>Shows the figure as soon as its costume is there. Of several loads only the last one counts.</summary>
    public void Load(uint situationId, DeckMemberType memberType = DeckMemberType.Leader, Vector3 basePosition = default,
        Action<DeckEditSDChara>? onClickCharaCallback = null)
    {
        // A card without master data gets the character id 0, but its costume is asked for all the
        // same.
        var card = DeckUtility.GetMasterSituationData(situationId);
        (SituationId, CharacterId, MemberType, OnClickCharaCallback) =
            (situationId, card?.characterId ?? 0, memberType, onClickCharaCallback);
        (CurrentObjectStatus, CharacterState) = (ObjectStatus.Loading, SDCharacterStateType.Exist);
        Object.Position = basePosition;
        Object.Jump();
        // A figure from an earlier load isn't hidden here; DeckEditSDCharaController hides it
        // before it calls Load.
        LoadingContainer.Active = true;

        // The name has to be stored before the request, so that even an answer that comes at once
        // finds its match in OnLoaded.
        useBundleName = AssetBundleNames.GetLiveSDCharacterBundleName(CostumeUtility.SmallFigureOf(situationId));
        SpotAssetManager.Instance.LoadAsset(useBundleName, SDFigure.AssetName, doCache: true, showDLIndicator: false, OnLoaded);
    }

    public void ShowSDCharacter()
    {
        // Has to be tested before the body is made active below; a figure that is already visible
        // doesn't pop up again.
        if (!BodySprite.Object.Active)
            BodySprite.Object.PopFrom(0.8f, 0.25f).Named("Appear");
        BodySprite.Object.Active = ShadowSprite.Object.Active = true;
    }

    public void HideSDCharacter() => BodySprite.Object.Active = ShadowSprite.Object.Active = false;

    /// <summary>A costume that is still on its way won't show.</summary>
    public void SetupSDCharacterToEmpty()
    {
        HideSDCharacter();
        (SituationId, CharacterId, useBundleName) = (0, 0, "");
        (CurrentObjectStatus, CharacterState, LoadingContainer.Active) = (ObjectStatus.Ready, SDCharacterStateType.Empty, false);
    }

    public void PlayAnimation(string animationName, float normalizedTime = 0) => BodySprite.Play(animationName, normalizedTime);

    public void SetEnableSDCharacterButton(bool isEnabled) => SDCharacterButton.Enabled = isEnabled;

    public void OnClickSDCharacter() => OnClickCharaCallback?.Invoke(this);

    protected override void OnStart()
    {
        // An animation that was chosen before the start is kept; only a figure without one begins
        // to wave.
        if (BodySprite.CurrentState == "")
            PlayAnimation(Wave);
    }

    protected override void OnDestroy() => (CurrentObjectStatus, useBundleName) = (ObjectStatus.Destroy, "");

    void OnLoaded(ItemElement element)
    {
        if (element.bundleName != useBundleName)
            return;
        (CurrentObjectStatus, LoadingContainer.Active) = (ObjectStatus.Ready, false);
        // A missing resource or one of another type becomes null here. The status is Ready by
        // then, so a failed costume doesn't leave the figure loading.
        BodySprite.Atlas = element.loadedResource as SkeletonAtlas;
        if (BodySprite.Atlas == null)
            return;
        // Also takes back the cheering pose that changeSpriteTrainingAppeal may have left from the
        // costume before.
        BodySprite.SpriteName = SDFigure.NormalPose;
        element.UnloadBundle();
        ShowSDCharacter();
    }

    void changeSpriteTrainingAppeal() => BodySprite.SpriteName = SDFigure.CheeringPose;
}
