using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Cards;

/// <summary>
/// Leads through a special training: the question, the request, the animation, the parameters that have risen. Its owner calls
/// <see cref="Setup"/> and then <see cref="OnClickSpecialTrainingButton"/>.
/// </summary>
public sealed class SpecialTrainingManager : Component
{
    const string AnimationObjectName = "sptanim";

    UserSituation userSituation = null!;
    UITextureLoader beforeTextureLoader = null!;
    UITextureLoader afterTextureLoader = null!;
    Action? onFinishTrainingCallback;
    Texture?[] costResourceTextureArray = [];

    MasterCharacterSituation Card => DeckUtility.GetMasterSituationData(userSituation.situationId)!;

    /// <summary>The card as it is stored now; the answer replaces the whole table.</summary>
    UserSituation Stored => DeckUtility.GetUserSituationData(userSituation.situationId) ?? userSituation;

    /// <param name="callback">Called once the card is trained and the animation hides the screen: the moment to show it anew.</param>
    public void Setup(UserSituation userSituation, UITextureLoader beforeTextureLoader, UITextureLoader afterTextureLoader,
        Action? callback)
    {
        (this.userSituation, onFinishTrainingCallback) = (userSituation, callback);
        (this.beforeTextureLoader, this.afterTextureLoader) = (beforeTextureLoader, afterTextureLoader);
        OnCardInfo.Prepare(Card);
        var costs = Card.training?.costs?.entries ?? [];

        // A late picture of an earlier set-up lands in that one's array.
        var textures = costResourceTextureArray = new Texture?[costs.Count()];
        foreach (var (i, cost) in costs.Index())
            SpotAssetManager.Instance.LoadAsset(AssetBundleNames.MaterialItemBundleName, $"material{cost.resourceId:D3}",
                doCache: false, showDLIndicator: false, element => textures[i] = element.Texture);
    }

    public void OnClickSpecialTrainingButton() =>
        Dialogs.Show<SpecialTrainingDialog>(onPressSpecialTrainingDialogOkButton).Setup(userSituation);

    protected override void OnDisable() => ScreenManager.Instance?.ReleaseTapClaim(this);

    void onPressSpecialTrainingDialogOkButton()
    {
        var request = VaskAPIExecutor.Instance.Execute(new PutSuiteUserSituationAPI(userSituation.situationId),
            onFinishPutSuiteUserSituationAPI, null, AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);
        request.ErrorHandlingMessageChange = (http, error) => http.ResultInfo.StatusCode is 404 or 409
            ? new(Word(error.Response?.errorCode == "not_enough" ? "practice_notEnough" : "specialTraining_refused"),
                AfterErrorDetectionType.Ok, AfterInterruptionType.Restart)
            : null;
    }

    void onFinishPutSuiteUserSituationAPI(APICore<TrainingUserSituationRequest, TrainingUserSituationResponse> request)
    {
        if (request.Succeeded(out _))
            StartRoutine(startSpecialTraining());
    }

    /// <summary>The card is trained by now: without its pictures only the animation is left out.</summary>
    IEnumerator startSpecialTraining()
    {
        ScreenManager.Instance.DisableTapScreen(this);
        LoadArt(beforeTextureLoader, SituationSpecialTrainingStatus.not_doing);
        LoadArt(afterTextureLoader, SituationSpecialTrainingStatus.done);
        var effects = SpecialTrainingAnimation.LoadEffects();
        yield return SpotAssetManager.Instance.WaitForAllLoadFinished();

        if (beforeTextureLoader.Status == LoadStatus.Success && afterTextureLoader.Status == LoadStatus.Success)
            yield return PlayAnimation(effects.loadedResource as SpriteAtlas);
        else
        {
            Log.Error($"The pictures of card {userSituation.situationId} couldn't be loaded for its special training");
            onGoNextSpecialTrainingAnimationCallback();
        }
        ScreenManager.Instance.ReleaseTapClaim(this);
        onFinishTrainingCallback?.Invoke();
    }

    void LoadArt(UITextureLoader loader, SituationSpecialTrainingStatus status)
    {
        loader.ResetStatus();
        loader.Load(AssetBundleNames.GetCharacterResourceSetBundleName(Card.resourceSetName ?? ""),
            AssetBundleNames.GetSituationImageFileName(status.ToString()));
    }

    /// <summary>Ends when the animation hides the screen, so that the new picture isn't seen before its moment.</summary>
    IEnumerator PlayAnimation(SpriteAtlas? effects)
    {
        var layer = ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Event)!;
        layer.Child(AnimationObjectName)?.DestroyNow();
        var animation = WidgetUtil.InstantiateTemplate(() => SpecialTrainingAnimation.Template(effects), layer, AnimationObjectName)
            .Get<SpecialTrainingAnimation>()!;
        animation.Setup(onGoNextSpecialTrainingAnimationCallback, beforeTextureLoader.Texture.Texture, afterTextureLoader.Texture.Texture,
            costResourceTextureArray, Stored);
        animation.Play();
        yield return Wait.Seconds(SpecialTrainingAnimation.CoverSeconds);
    }

    void onGoNextSpecialTrainingAnimationCallback()
    {
        var training = Card.training!;
        Dialogs.Show<SituationParamUpDialog>(title: "dialog_specialTrainingParamUp_title")
            .Init(Stored, training.trainingPerformance, training.trainingTechnique, training.trainingVisual);
    }
}

/// <summary>Spends the materials of a card's special training.</summary>
public sealed class PutSuiteUserSituationAPI(uint situationId)
    : APICaller<TrainingUserSituationRequest, TrainingUserSituationResponse>(Method.PUT, new())
{
    protected override string Path => $"suite/user/{PlayerId}/situation/{situationId}";
}
