/*
 * Draws one deck member as an animated skeletal model with an optional tap area. Setup builds the
 * model from cached character data, and DuplicateSetup copies one that is already built; both then
 * turn the figure clear. Every model goes in through AttachModel, which removes the old one,
 * carries the fade over and starts the idle animation. From then on OnUpdate sorts the figure by
 * its height on screen and now and then restarts its animation.
 */
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Cards.DeckEditInfo;

namespace Lanelight.Cards;

/// <summary>
/// A deck member as a figure of the town, which stands, idles and can be tapped. It is clear until its <see cref="Fader"/> shows it.
/// </summary>
public sealed class DeckEditChara : Component, ITemplate
{
    /// <summary>
    /// The layer name serves twice, for the object's render layer and for the model's sorting
    /// layer.
    /// </summary>
    const string Idle = "Idle", Layer = "MapUpper";
    /// <summary>
    /// The chance is drawn once per second of idling, so about one draw in eight succeeds. Mix is
    /// handed to each animation change.
    /// </summary>
    const float Mix = 0.2f, FidgetChance = 0.125f;

    static readonly Vector2 scaleRatio = new(0.45f);
    static readonly string[] randomAnimations = [Idle, Idle, Idle];

    /// <summary>
    /// Seconds of Idle since the last draw; it stands still while another animation plays.
    /// </summary>
    float idleTime;

    public required SceneObject ColliderObject { get; init; }

    /// <summary>On the model's parent.</summary>
    public required ColorFader Fader { get; init; }

    public VaskSkeletalModelCharacter? CharaModel { get; private set; }

    public bool IsAttachedModel => CharaModel.Exists();

    /// <summary>
    /// Zero without a model, so anything measured by it has to wait until one is attached.
    /// </summary>
    public Vector2 Size => CharaModel?.PixcelSize ?? default;

    public UserSituationType UserSituationType { get; private set; }

    public uint CharacterId { get; private set; }

    public ulong UserSituationId { get; private set; }

    /// <summary>None in a duplicate.</summary>
    public VaskUIButton? TapBtn { get; private set; }

    public Action<DeckEditChara>? OnClick { private get; set; }

    public static SceneObject Template()
    {
        // The fader takes in the children, as the model is added below it later, and doesn't
        // deactivate the object at zero alpha, so a clear figure stays active.
        var chara = new DeckEditChara
        {
            ColliderObject = Group("Collider"),
            Fader = Group("Model").Put(new ColorFader { ContainChildren = true, IsAlphaZeroDeactive = false }),
        };
        return Group("DeckEditChara", chara.Fader, chara.ColliderObject).Add(chara);
    }

    public void Setup(uint situationId, uint characterId, CharacterCacheData boneCharaAsset, UserSituationType userSituationType)
    {
        // The model comes first because the tap area takes its size from it. The area is made once
        // and kept by later calls; its offset of half the height makes a figure 200 high tappable
        // from 0 to 200, not from -100 to 100.
        ReloadModel(situationId, characterId, boneCharaAsset);
        TapBtn ??= ColliderObject.Add(new BoxCollider { Size = Size, Offset = new(0, Size.Y / 2) }).Put(new VaskUIButton())
            .Calls(OnClickObject);
        StandAs(userSituationType);
    }

    /// <summary>Like <see cref="Setup"/>, but from a copy of a model that is built already, and not to be tapped.</summary>
    public void DuplicateSetup(uint situationId, uint characterId, VaskSkeletalModelCharacter baseModel, CharacterCacheData boneCharaAsset,
        UserSituationType userSituationType)
    {
        (UserSituationId, CharacterId) = (situationId, characterId);
        // The copy brings the built model along, so only its textures are taken from the card's
        // data; the base model stays with its owner.
        var model = baseModel.Object.Copy().Get<VaskSkeletalModelCharacter>()!;
        model.BuildTextureCharacterCacheData(boneCharaAsset, scaleRatio);
        AttachModel(model);
        StandAs(userSituationType);
    }

    /// <summary>Shows another card's member, as faded as the last one was.</summary>
    public void ReloadModel(uint situationId, uint characterId, CharacterCacheData boneCharaAsset)
    {
        (UserSituationId, CharacterId) = (situationId, characterId);
        var model = VaskSkeletalModelCharacter.Template();
        model.BuildFromCharacterCacheData(boneCharaAsset, scaleRatio, isCacheJson: true);
        AttachModel(model);
    }

    /// <summary>Takes a built model in place of its own.</summary>
    public void AttachModel(VaskSkeletalModelCharacter model)
    {
        // Read before the old model goes and put back once the fader has found the new one;
        // otherwise a swap halfway through a fade would show the new figure at the wrong strength.
        var color = Fader.CurrentColor;
        DestroyModel();
        CharaModel = model;
        Fader.Object.AddChild(model.Object.At(0, 0).SetLayerBelow(RenderLayer.Named(Layer)));
        (model.Object.Active, model.SortingLayerName, model.SortingOrder) = (true, Layer, 10);
        Fader.FindFadeTarget();
        Fader.CurrentColor = color;
        Rest();
    }

    public void DestroyModel()
    {
        CharaModel?.Object.Destroy();
        // Cleared so that the null checks elsewhere skip a model that is gone; calling this
        // without a model does nothing.
        CharaModel = null;
    }

    /// <summary>Stands where a mark does; a mirrored mark turns it round.</summary>
    public void SetPosition(SceneObject mark)
    {
        Object.Position = mark.Position;
        // The mark's scale isn't copied; only its sign counts, so -1 flips the model and 1 turns
        // it back.
        CharaModel?.FlipX = mark.Scale.X < 0;
    }

    public void OnClickObject() => OnClick?.Invoke(this);

    public void SetEnableButton(bool isEnabled) => TapBtn?.Enabled = isEnabled;

    protected override void OnUpdate()
    {
        if (!CharaModel.Exists())
            return;
        // Figures lower on the screen are drawn in front: a Y of -120 gives 120, a Y of 40 gives
        // -40. This replaces the order set in AttachModel at the next update.
        CharaModel.SortingOrder = (int)-Object.Y;
        // The time is added only while Idle plays, as the second test isn't reached otherwise.
        if (CharaModel.GetCurrentAnimation(0)?.Name != Idle || (idleTime += Time.Delta) < 1)
            return;
        idleTime = 0;
        // Whatever is drawn hands back to Rest through its callback, which also restarts the
        // count.
        if (Random.Shared.NextSingle() < FidgetChance)
            CharaModel.ChangeAnimation(randomAnimations[Random.Shared.Next(randomAnimations.Length)], loop: true, _ => Rest(), Mix);
    }

    void StandAs(UserSituationType userSituationType)
    {
        UserSituationType = userSituationType;
        // Comes after the model is attached, since AttachModel restores the earlier colour.
        // ReloadModel alone skips this and so keeps the figure visible.
        Fader.Set(ColorUtility.WHITE_ALPHA_0);
    }

    void Rest()
    {
        idleTime = 0;
        CharaModel?.ChangeAnimation(Idle, loop: true, null, Mix);
    }
}
