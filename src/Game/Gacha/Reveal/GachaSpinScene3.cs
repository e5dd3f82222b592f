/*
 * Presents one card and reports when it has gone. PlayScene resets the scene, fills in the facts
 * and loads the picture, and the first clip starts whether the load succeeds or fails. A plain
 * card plays its cut-in straight away. A rare one plays its serif clip, and the end of that clip
 * and the end of the voice each set a flag; the cut-in starts when both are set, and a tap sets
 * both at once.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Gacha.GachaSpinController;

namespace Lanelight.Gacha;

/// <summary>Presents one card. With three or four stars the member says a line first, and the card waits for its end.</summary>
public sealed partial class GachaSpinScene3 : GachaSpinScene
{
    /// <summary>
    /// The order counts: the value is the card's stars minus 2 and the index into presentations,
    /// and the names are part of the clip names.
    /// </summary>
    public enum PlayType { Star2, Star3, Star4 }

    const string Untrained = nameof(SituationSpecialTrainingStatus.not_doing);

    PlayType playType;
    bool isFinishVoice;
    bool isFinishSerifAnimation;

    /// <summary>The cut-in that waits for the end of the line; empty when none does.</summary>
    string nextAnimationName = "";

    /// <summary>The card on show, so that the late end of an earlier card's voice counts for nothing.</summary>
    GachaSpinElement? presented;

    /// <summary>
    /// Stays true after the last clip, until PlayInit is called.
    /// </summary>
    public bool IsPlay => presented != null;

    Presentation Shown => presentations[(int)playType];

    /// <summary>Where a card's picture is: the whole card for three and four stars, else only the member.</summary>
    public static (string Bundle, string File) ArtOf(MasterCharacterSituation card) => (
        AssetBundleNames.GetCharacterResourceSetBundleName(card.resourceSetName ?? ""),
        card.rarity is 3 or 4
            ? AssetBundleNames.GetSituationImageFileName(Untrained)
            : AssetBundleNames.GetSituationTrimImageFileName(Untrained));

    public void Initialize() => (nextAnimationName, isFinishVoice, isFinishSerifAnimation) = ("", false, false);

    /// <summary>Shows nothing, and takes back what the flashes did to the colours.</summary>
    public void PlayInit()
    {
        // Cleared first, so a voice still speaking can no longer advance anything. The tweens stop
        // before the colours go back, or a running flash would darken them again.
        presented = null;
        Object.StopTweens();
        FlashPrefix(0);
        FlashChara(0);
        Animator.Play("scene3_Init");
    }

    public void PlayScene(GachaSpinElement element)
    {
        Initialize();
        PlayInit();
        presented = element;
        var (card, member) = (element.situationMaster, element.characterMaster);
        // A card without its member is shown as a plain one; otherwise Stars must be 2 to 4. This
        // is set before ShowFacts, which fills the widgets that playType selects.
        playType = (PlayType)((member == null ? 2 : element.Stars) - 2);
        nextAnimationName = playType == PlayType.Star2 ? "" : $"scene3_{playType}Cutin";
        ShowFacts(element);

        // Sample texts replace those from ShowFacts. The voice counts as ended, so a serif clip
        // goes on by itself.
        if (Object.GetAbove<GachaSpinController>()!.IsDebugMode)
        {
            (gachaPrefixText.Text, gachaText.Text, isFinishVoice) = (Word("gacha_spin_samplePrefix"), Word("gacha_spin_sampleText"), true);
            PlayWithoutArt();
        }
        else if (card == null || member == null)
        {
            Log.Error(card == null
                ? $"Don't Load Card Master:id={element.response.situationId}"
                : $"Don't Load Character Master:id={card.characterId}");
            PlayWithoutArt();
        }
        else
        {
            var (bundle, file) = ArtOf(card);
            // The place is not waited for; the end of the member's load starts the clip.
            if (playType == PlayType.Star2)
                place.Load(bundle, AssetBundleNames.SituationGroundFileName);
            Shown.CharaTexture.Load(bundle, file, _ => PlayWithArt(element), _ => PlayWithoutArt());
        }
    }

    [CalledBy("scene3_Star3Serif")]
    public void OnFinishStar3Serif() => FinishSerif();

    [CalledBy("scene3_Star4Serif")]
    public void OnFinishStar4Serif() => FinishSerif();

    /// <summary>Goes on to the card at once; the voice speaks on.</summary>
    public void OnTapSerifSkip()
    {
        // Once the cut-in has started, further taps do nothing, since nextAnimationName is empty.
        isFinishVoice = true;
        FinishSerif();
    }

    public void OnPrefixTextFlashStart(float time) => Object.Animate(0, 1, time, FlashPrefix, Ease.Linear).Named("movePrefixColor");

    public void OnCharaFlashStart(float time) => Object.Animate(0, 1, time, FlashChara, Ease.Linear).Named("moveCharaColor");

    [CalledBy("scene3_Star2Cutin", "scene3_Star3Cutin", "scene3_Star4Cutin")]
    public void OnFinishAnimation() => onAnimationFinished?.Invoke();

    void ShowFacts(GachaSpinElement element)
    {
        var card = element.situationMaster;
        (gachaPrefixText.Text, gachaText.Text) = (card?.prefix ?? "", card?.gachaText ?? "");
        gachaPrefixText.Object.SetParent(Shown.PrefixTextRoot);
        gachaText.Object.SetParent(Shown.GachaTextRoot);
        Shown.NewIcon.Active = element.response.isFirstGet;
        Shown.AttributeIcon.ImageName = card == null ? "" : SituationUtility.AttributeIconOf(card);
        Shown.CharaName.ImageName = RevealArt.Name(card?.characterId ?? 0);
        Shown.CharaName.AtNaturalSize();
        shadowColour.Color = Palette.OfBand(UserGameDataUtility.PictureNameOf(element.characterMaster?.bandId ?? 0) ?? "").Main
            .WithAlpha(0.8f);
    }

    void PlayWithArt(GachaSpinElement element)
    {
        PlayFirstClip();
        var cue = element.situationMaster!.resourceSetName ?? "";
        // When no voice starts, it counts as ended at once, or the line would wait for it in vain;
        // the serif clip still plays to its end.
        if (playType != PlayType.Star2 && SoundManager.Instance.PlayVoice(cue, _ => OnVoiceEnded(), 1) == null)
            OnVoiceEnded();

        void OnVoiceEnded()
        {
            if (!this.Exists() || presented != element)
                return;
            isFinishVoice = true;
            checkVoiceAndAnimationFinishToNext();
        }
    }

    /// <summary>No voice is started, so a line waits for a tap.</summary>
    void PlayWithoutArt()
    {
        // Emptied before the first clip, because PlayFirstClip makes the shadow from the texture
        // it finds and switches the shadow off without one.
        Shown.CharaTexture.ClearTexture();
        place.ClearTexture();
        PlayFirstClip();
    }

    void PlayFirstClip()
    {
        var figure = playType == PlayType.Star2 ? presentations[0].CharaTexture.Texture.Texture : null;
        shadow.Object.Active = figure != null;
        shadow.Mask = figure == null ? null : SpriteImage.Of(figure);
        Animator.Play(playType == PlayType.Star2 ? "scene3_Star2Cutin" : $"scene3_{playType}Serif");
    }

    void FinishSerif()
    {
        isFinishSerifAnimation = true;
        checkVoiceAndAnimationFinishToNext();
    }

    void checkVoiceAndAnimationFinishToNext()
    {
        // Called when either half is done. If the serif clip ends at 2.2 s and the voice at 3 s,
        // the first call returns and the second plays the cut-in; emptying the name keeps it from
        // starting twice.
        if (!isFinishVoice || !isFinishSerifAnimation || nextAnimationName == "")
            return;
        Animator.Play(nextAnimationName);
        nextAnimationName = "";
    }

    /// <summary>
    /// Share 0 is the normal look, 1 the flashed one. All presentations are set, so PlayInit also
    /// restores the one an earlier card used.
    /// </summary>
    void FlashPrefix(float share)
    {
        gachaPrefixText.EffectColor = Color.Blend(Color.White, ColorUtility.GetVaskPinkColor(), share);
        foreach (var presentation in presentations)
            presentation.CharaName.Color = Color.Blend(Color.White, Color.Black, share);
    }

    void FlashChara(float share)
    {
        foreach (var presentation in presentations)
            presentation.CharaTexture.Texture.Color = Color.Blend(Color.White, Color.Black, share);
    }
}
