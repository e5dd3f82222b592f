namespace Lanelight.Play;

/// <summary>The picture of the hall, which has another in a fever.</summary>
public sealed class BgManager : Component
{
    public required Image BgTextureObject { get; init; }

    /// <summary>What continues the picture on all sides.</summary>
    public required Image[] Around { get; init; }

    public required Texture NormalBgTexture { get; init; }
    public required Texture FeverBgTexture { get; init; }
    public required ColorFader ColorChanger { get; init; }

    public void ChangeBgTextureNormal() => Show(NormalBgTexture);

    public void ChangeBgTextureFever() => Show(FeverBgTexture);

    void Show(Texture texture)
    {
        BgTextureObject.Texture = texture;
        foreach (var part in Around)
            part.Texture = texture;
    }
}

/// <summary>Darkness over the stage: black while the play loads, gone as it begins, and half there during a fever chance.</summary>
public sealed class BgCoverManager : PlayPart
{
    /// <summary>Alpha, and alpha a frame.</summary>
    const float Veil = 0.92f, FeverVeil = 0.45f, StartStep = 0.0075f, FeverStep = 0.075f;

    /// <summary>The running fade; none while its step is 0.</summary>
    (float Alpha, float Step) fade;

    public required Image Sprite { get; init; }
    public required ColorFader Fader { get; init; }

    public override void OnAwakeStart() => InGameManager_.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged(onFeverCommandChanged);

    public void SetupStartCover()
    {
        Fader.Set(Color.Black);
        Fader.Play(Color.Black.WithAlpha(Veil), 0, 0.5f);
    }

    public void PlayGameStartFadeIn() => fade = (0, StartStep);

    public void PlayFeverReadyMode() => (Sprite.Alpha, fade) = (0, (FeverVeil, FeverStep));

    public void PlayDefaultMode() => fade = (0, FeverStep);

    protected override void OnLateUpdate()
    {
        if (fade.Step > 0)
            Sprite.Alpha += Math.Clamp(fade.Alpha - Sprite.Alpha, -fade.Step, fade.Step);
    }

    /// <summary>A chance that is called off without a start clears the cover too.</summary>
    void onFeverCommandChanged(GameCommandType command, FeverTimeState beforeState, FeverTimeState afterState)
    {
        if (beforeState != FeverTimeState.None)
            return;
        if (command == GameCommandType.FeverReady)
            PlayFeverReadyMode();
        else
            PlayDefaultMode();
    }
}
