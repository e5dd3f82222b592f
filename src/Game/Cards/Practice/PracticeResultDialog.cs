using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Cards;

/// <summary>
/// Sends a practice and celebrates it: the member jumps, and the gauge fills level by level. Until the answer has come it shows
/// the card as it was, and its button is off.
/// </summary>
public abstract partial class PracticeResultDialog : ConfirmCommonDialog
{
    const float SegmentDelay = 0.1f;
    const int FramesPerGaugeSound = 3;

    LevelProgress before;
    int gaugeFrames;

    protected uint situationId { get; private set; }

    public override void Open()
    {
        base.Open();
        ConfirmButton.Enabled = false;
    }

    /// <summary>Seconds that the gauge takes for each level on the way.</summary>
    public static float calcOneLevelUpDuration(uint reachedLevel, uint level) =>
        level < reachedLevel ? Math.Max(0.2f, 1f / (reachedLevel - level + 1)) : 1;

    /// <summary>The level that this practice raises.</summary>
    protected abstract LevelProgress ProgressOf(CardGrowth growth);

    /// <summary>Shows what a level brings; first called with the level before the practice.</summary>
    protected abstract void ShowEffect(uint level, bool hasRisen);

    /// <summary>Called when the tickets that are left couldn't be read after the practice.</summary>
    protected virtual void OnTicketsUnknown() { }

    protected void ShowBefore(uint situationId, uint acquiredExp)
    {
        this.situationId = situationId;
        var (owned, card) = (DeckUtility.GetUserSituationData(situationId)!, DeckUtility.GetMasterSituationData(situationId)!);
        before = ProgressOf(SituationUtility.Growth(owned)!.Value);
        levelChange.Show(before, before.Level);
        meter.Show(before);
        meter.GainedLabel.Text = $"{acquiredExp:N0}";
        ShowEffect(before.Level, hasRisen: false);
        cardTitle.Setup(MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)!, card);
        cardThumbnail.ShowPlain(owned, ThumbnailBase.ThumbnailSizeType.L);
        sdChara.Load(situationId);
    }

    /// <summary>A refusal, or a failure that the player doesn't retry, closes the dialog without its callback: the choice stays.</summary>
    /// <param name="store">Stores what the answer brings, and returns the card in it.</param>
    protected void SendPractice<A, B>(APICaller<A, B> practice, Func<B, UserSituation> store)
    {
        // An earlier practice may have happened unnoticed. Until that is known, nothing is paid for another one.
        if (APIManager.Instance.IsBehind)
            new SuiteUserAPI().Send(_ => OnCaughtUp()).OnInterruption = FailUnexplained;
        else
            Send();

        void OnCaughtUp()
        {
            ScreenManager.Instance.UpdateHeader();
            ShowLostResult(otherwise: Send);
        }

        void Send()
        {
            var request = VaskAPIExecutor.Instance.Execute(practice, onFinishTrainingAPI, () => StartRoutine(ShowWhatHappened()));
            request.ErrorHandlingMessageChange = (http, error) =>
            {
                if (http.ResultInfo.StatusCode is not (400 or 404 or 409))
                    return null;
                var reason = error.Response?.errorCode == "not_enough" ? Word("practice_notEnough") + "\n" : "";
                Fail(reason + Word("dialog_trainingError_message"));
                return new("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay);
            };
        }

        void onFinishTrainingAPI(APICore<A, B> finished)
        {
            if (finished.Succeeded(out var answer))
                ReadTickets(store(answer));
        }
    }

    /// <summary>A practice that the player gave up as its answer was lost may have happened all the same.</summary>
    IEnumerator ShowWhatHappened()
    {
        yield return ScreenManager.Instance.CatchUp();
        ShowLostResult(otherwise: FailUnexplained);
    }

    /// <summary>Celebrates what the player's new tables tell. Only a practice raises a card, so one has happened if it has risen.</summary>
    void ShowLostResult(Action otherwise)
    {
        var owned = DeckUtility.GetUserSituationData(situationId)!;
        var reached = ProgressOf(SituationUtility.Growth(owned)!.Value);
        if ((reached.Level, reached.Exp) == (before.Level, before.Exp))
        {
            otherwise();
            return;
        }
        meter.GainedLabel.Text = $"{before.ExpTo(reached):N0}";
        StartRoutine(waitDirectionStart(owned));
    }

    void FailUnexplained() => Fail(Word("dialog_trainingError_message"));

    void Fail(string message)
    {
        Close();
        Dialogs.Tell("word_error", new(message));
    }

    /// <summary>The practice has happened, so its result is shown whether this succeeds or not.</summary>
    void ReadTickets(UserSituation practised)
    {
        VaskAPIExecutor.Instance.Execute(new GetUserPracticeTicketAPI(), onFinishUserPracticeTicketAPI, () =>
        {
            OnTicketsUnknown();
            StartRoutine(waitDirectionStart(practised));
        });

        void onFinishUserPracticeTicketAPI(APICore<EmptyRequest, UserPracticeTicketList> finished)
        {
            if (!finished.Succeeded(out var tickets))
                return;
            UserDataManager.Instance.UpdatePracticeTicketList(tickets);
            StartRoutine(waitDirectionStart(practised));
        }
    }

    IEnumerator waitDirectionStart(UserSituation responseSituation)
    {
        while (CurrentState != DialogState.Show || sdChara.CurrentObjectStatus != DeckEditSDChara.ObjectStatus.Ready)
            yield return null;
        SoundManager.Instance.PlaySEOneShot("SE_TRAINING_SUCCESS");
        ConfirmButton.Enabled = true;
        StartRoutine(expUpRoutine(ProgressOf(SituationUtility.Growth(responseSituation)!.Value)));
        successTextureAnimator.Play("training_success_show");
        sdChara.PlayAnimation("chara_TrainingJump");
        while (sdChara.BodySprite.NormalizedTime < 1)
            yield return null;
        sdChara.PlayAnimation(DeckEditSDChara.Wave);
    }

    IEnumerator expUpRoutine(LevelProgress reached)
    {
        if (reached.Level < before.Level)
        {
            Log.Error($"A practice has lowered card {situationId} from level {before.Level} to {reached.Level}");
            yield break;
        }
        var duration = calcOneLevelUpDuration(reached.Level, before.Level);
        var shown = before;
        while (shown.Level < reached.Level)
        {
            yield return FillGauge(shown, shown.ExpOfLevel, duration);
            shown = shown.NextLevel();
            ShowLevelUp(shown);
        }
        if (!reached.IsAtLimit)
            yield return FillGauge(shown, reached.Exp, duration);
    }

    /// <summary>The number beside the gauge counts down in step with it.</summary>
    IEnumerator FillGauge(LevelProgress from, uint targetExp, float duration)
    {
        var gauge = meter.ExpGauge;
        gauge.Play(targetExp, SegmentDelay, duration, Ease.Linear);
        while (gauge.IsPlay)
        {
            meter.ShowMissing(from.ExpOfLevel - (uint)gauge.CurrentValue);
            if (++gaugeFrames % FramesPerGaugeSound == 0)
                SoundManager.Instance.PlaySEOneShot("SE_RESULT_EXP_GAUGE");
            yield return null;
        }
        meter.ShowMissing(from.ExpOfLevel - targetExp);
    }

    void ShowLevelUp(LevelProgress progress)
    {
        SoundManager.Instance.PlaySEOneShot("SE_RESULT_MEMBER_LEVELUP");
        levelChange.Show(before, progress.Level);
        meter.Show(progress);
        ShowEffect(progress.Level, hasRisen: true);
        playLevelUpAnimation();
    }

    void playLevelUpAnimation()
    {
        trainingResultAnimator.Play("character_level_up");
        expGaugeShineAnimator.Play("exp_gauge_shine");
        levelUpAnimator.Play("level_up");
        sparks.Play();
    }
}

public sealed class GetUserPracticeTicketAPI() : APICaller<EmptyRequest, UserPracticeTicketList>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/practiceticket";
}
