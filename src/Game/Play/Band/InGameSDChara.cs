/*
 * Initialize says whose member it is, Load places it and fetches its figure, and afterwards the
 * controller calls in notes, life and fever. CurrentActionStatus ties these together: a note's
 * effect takes over whatever the member is doing, while a stagger begins only from Normal. OnWake
 * registers handlers on the body, through which a motion moves the status on or back to Normal.
 * The name plate fades apart from all this, in OnUpdate.
 */
using Lanelight.Client;
using Lanelight.Content;
using static Lanelight.Content.SDFigure;

namespace Lanelight.Play;

/// <summary>
/// One member on the stage: a small figure with its shadow and name plate. What it is busy with decides which motions
/// may begin; one that can't be loaded is simply not seen.
/// </summary>
public sealed class InGameSDChara : Component
{
    /// <summary>
    /// Load sets Loading, and its callback sets Ready whether or not the figure came.
    /// </summary>
    public enum ObjectStatus { None, Loading, Ready, Destroy }

    /// <summary>
    /// Normal means free: only then does the controller let the chart's motions or the fever's
    /// jumps begin.
    /// </summary>
    public enum ActionStatus { Normal, EffectAnim, EffectAnimLongNoteStart, EffectAnimLongNoteTouching, Pinch, FeverChanceSuccess }

    public const float PINCH_LIFE_RATE = 0.25f;
    /// <summary>
    /// More than the one step that Initialize puts between neighbors, so an appealing member passes
    /// both rows.
    /// </summary>
    const int AppealDepth = 5;

    /// <summary>
    /// The depth after Initialize. SetAppeal counts from it, so calling that twice doesn't raise
    /// the member twice.
    /// </summary>
    int baseDepth;

    /// <summary>Where the name plate's alpha goes, by how much in a second, and the seconds until it sets off.</summary>
    (float Alpha, float Rate, float Delay) nameFade;

    public required SDFigure Body { get; init; }
    public required Sprite ShadowSprite { get; init; }
    public required ColorFader ColorChanger { get; init; }
    public required InGameSDSpotLight SpotLight { get; init; }
    public required Panel NamePlate { get; init; }
    public required Label NameLabel { get; init; }
    public required Sprite NameBg { get; init; }

    /// <summary>Marks the local player's own member.</summary>
    public required SceneObject YouObject { get; init; }

    public ulong UserId { get; private set; }
    public bool IsMine { get; private set; }

    /// <summary>True for each of a player's members after the first.</summary>
    public bool IsNPC { get; set; }
    public int ShowIndex { get; private set; }
    public string SDResourceName { get; private set; } = "";
    public ObjectStatus CurrentObjectStatus { get; private set; }
    public ActionStatus CurrentActionStatus { get; private set; }

    public bool IsFeverChanceSuccess => CurrentActionStatus == ActionStatus.FeverChanceSuccess;

    /// <summary>The share of its player's life that is left; at a quarter or less the member staggers.</summary>
    public float LifeRate
    {
        get;
        set
        {
            // Stored first, because checkLife reads the new value.
            field = value;
            checkLife();
        }
    } = 1;

    /// <summary>
    /// Meant to run once for each figure, since the depth is added to, not set.
    /// </summary>
    public void Initialize(ulong userId, string name, int registerIndex)
    {
        (UserId, NameLabel.Text, ShowIndex) = (userId, name, registerIndex);
        // The pictures count from 1, the indexes from 0.
        NameBg.Image = Art.Image($"bg_user_index_{registerIndex + 1}");
        // Without user info the comparison is with null and gives false, so the member is nobody's
        // own.
        YouObject.Active = IsMine = UserDataManager.Instance.UserInfo?.userId == userId;
        // Members 0, 2 and 4 come one step before 1 and 3, so neighbors don't share a depth.
        baseDepth = Body.Depth += (registerIndex + 1) % 2;
    }

    /// <summary>Takes its place, and is ready when its figure has come or has failed to.</summary>
    public void Load(string sdResourceName, SceneObject standPoint)
    {
        (SDResourceName, CurrentObjectStatus) = (sdResourceName, ObjectStatus.Loading);
        (Object.Position, Object.Scale) = (standPoint.Position, standPoint.Scale);
        var bundle = AssetBundleNames.GetLiveSDCharacterBundleName(sdResourceName);
        StartRoutine(AssetBundleManager.Instance.LoadAssetAsync<SkeletonAtlas>(bundle, AssetName, atlas =>
        {
            if (atlas == null)
                Log.Error($"The figure of '{bundle}' is missing");
            (Body.Atlas, Body.SpriteName, ShadowSprite.Enabled) = (atlas, NormalPose, atlas != null);
            // Also reached without an atlas; otherwise the controller would wait for this member
            // until its timeout.
            CurrentObjectStatus = ObjectStatus.Ready;
        }));
    }

    public void ShowName(float duration = 0, float delay = 0) => FadeName(1, duration, delay);

    public void HideName(float duration = 0, float delay = 0) => FadeName(0, duration, delay);

    /// <summary>Draws the member in front of the others.</summary>
    public void SetAppeal() => Body.Depth = baseDepth + AppealDepth;

    /// <summary>
    /// Leaves the status alone, so a motion begun here doesn't make the member busy and the next
    /// one may replace it.
    /// </summary>
    public void PlayAnimation(string animName) => Body.Play(animName);

    public void PlayEffectFlickNote() => PlayEffect("chara_flickNote");

    /// <summary>
    /// Has a status of its own, by which PlayEffectTouchingLongNote knows that the hold may follow.
    /// </summary>
    public void PlayEffectStartLongNote() => PlayEffect("chara_longNoteStart", ActionStatus.EffectAnimLongNoteStart);

    public void PlayEffectMissLongNote() => OnNoteEffectAnimEnd();

    public void PlayEffectAfterLongNote() => PlayEffect("chara_longnote_after");

    public void PlayEffectSlideNote() => PlayEffect("chara_note_spin");

    public void PlayEffectSyncNote() => PlayEffect("chara_noteSyncJump");

    /// <summary>The member cheers until the chance is over.</summary>
    public void FeverChanceSucccess() => (CurrentActionStatus, Body.SpriteName) = (ActionStatus.FeverChanceSuccess, CheeringPose);

    public void StopFeverChance()
    {
        // A note's effect that is still running keeps its status. Pinch is reset too, so that
        // checkLife below begins the stagger anew if the life is still low.
        if (CurrentActionStatus is ActionStatus.FeverChanceSuccess or ActionStatus.Pinch)
            CurrentActionStatus = ActionStatus.Normal;
        Body.SpriteName = NormalPose;
        checkLife();
    }

    protected override void OnWake()
    {
        // Each handler is registered under its method's name, so renaming the method changes the
        // event it answers to.
        Body.On(nameof(OnNoteEffectAnimEnd), OnNoteEffectAnimEnd);
        Body.On(nameof(PlayEffectTouchingLongNote), PlayEffectTouchingLongNote);
        Body.On(nameof(OnSpriteChangeJumpAppeal), OnSpriteChangeJumpAppeal);
        Body.On(nameof(OnChangeSDSprite), OnChangeSDSprite);
    }

    protected override void OnStart() => Body.Play("chara_idle");

    protected override void OnUpdate()
    {
        // Moves by at most Rate * Delta and never past the goal: at rate 2 and a frame of 0.02
        // seconds, the alpha changes by 0.04.
        if (nameFade.Delay > 0)
            nameFade.Delay -= Time.Delta;
        else
            NamePlate.Alpha += Math.Clamp(nameFade.Alpha - NamePlate.Alpha, -nameFade.Rate * Time.Delta, nameFade.Rate * Time.Delta);
    }

    /// <summary>
    /// Doesn't look at the old status, so a note breaks into a cheer or a stagger.
    /// </summary>
    void PlayEffect(string state, ActionStatus status = ActionStatus.EffectAnim)
    {
        CurrentActionStatus = status;
        Body.Play(state);
    }

    void PlayEffectTouchingLongNote()
    {
        // Goes on to the hold only if nothing has changed the status since the long note began.
        if (CurrentActionStatus == ActionStatus.EffectAnimLongNoteStart)
            PlayEffect("chara_longNoteTouching", ActionStatus.EffectAnimLongNoteTouching);
    }

    /// <summary>
    /// Frees the member but doesn't check the life; a stagger can return with the next LifeRate,
    /// for one.
    /// </summary>
    void OnNoteEffectAnimEnd()
    {
        Body.Stop();
        CurrentActionStatus = ActionStatus.Normal;
    }

    void OnSpriteChangeJumpAppeal()
    {
        // The cheering pose outlasts a jump while the chance counts as won.
        Body.SpriteName = IsFeverChanceSuccess ? CheeringPose : NormalPose;
        checkLife();
    }

    void OnChangeSDSprite(string spriteName) => Body.SpriteName = spriteName;

    /// <summary>
    /// Begins a stagger only from Normal and ends only a stagger, so a note's effect isn't cut
    /// short. With 250 of 1000 left the rate is exactly 0.25 and the stagger begins; 251 ends it.
    /// </summary>
    void checkLife()
    {
        if (LifeRate <= PINCH_LIFE_RATE && CurrentActionStatus == ActionStatus.Normal)
            PlayEffect("chara_pinch", ActionStatus.Pinch);
        else if (LifeRate > PINCH_LIFE_RATE && CurrentActionStatus == ActionStatus.Pinch)
            PlayEffect("noneAnim", ActionStatus.Normal);
    }

    void FadeName(float alpha, float duration, float delay)
    {
        // Without a duration the alpha jumps at once, whatever the delay, and the rate of 0 avoids
        // a division by zero.
        if (duration <= 0)
            NamePlate.Alpha = alpha;
        // The rate comes from the distance at the time of the call: from 0.4 to 1 in half a second
        // is 1.2 a second.
        nameFade = (alpha, duration <= 0 ? 0 : MathF.Abs(alpha - NamePlate.Alpha) / duration, delay);
    }
}
