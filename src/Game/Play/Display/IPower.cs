using System.Text;

namespace Lanelight.Play;

/// <summary>The life: a bar for the first thousand, another over it for what healing adds, and the number.</summary>
public sealed class IPower : PlayComponent
{
    const float FullLife = BMSDefine.DefaultLifeValue;
    const float DangerRate = 0.2f;
    const float WarningRate = 0.25f;
    const float BlinkSeconds = 0.5f;

    readonly StringBuilder text = new(64);

    public required Sprite Slider { get; init; }
    public required Sprite SecondSlider { get; init; }
    public required Label Total { get; init; }
    public required Sprite Heart { get; init; }
    public required float GaugeWidth { get; init; }

    /// <summary>Blinks over the panel while there is little left.</summary>
    public required Sprite WarningGaugeContent { get; init; }

    /// <summary>From 0 to 1 and back, for all that warns of little life.</summary>
    internal static float Throb => 0.5f + 0.5f * MathF.Cos((float)(Time.RealTime / BlinkSeconds * Math.Tau));

    public void UpdateView(int currentLife)
    {
        var rate = currentLife / FullLife;
        var isInDanger = rate <= DangerRate;
        Show(Slider, MathF.Min(rate, 1));
        Show(SecondSlider, rate - 1);
        Slider.ImageName = isInDanger ? "hp_gauge_round_low" : "hp_gauge_round";
        Heart.ImageName = isInDanger ? "heart_low" : "heart";
        WarningGaugeContent.Object.Active = rate <= WarningRate;

        var color = currentLife < 1 ? "[FE2349]" : "[7DF5A0]";
        Total.SetText(text.Clear().Append(color).Append(currentLife).Append("[-]/").Append(InGameManager_.InGameRecord_.PlayerMaxLife));
        InGameManager_.GameOverCoverManager.UpdateCover(MathF.Min(rate, 1));
    }

    protected override void OnUpdate()
    {
        if (WarningGaugeContent.Object.Active)
            WarningGaugeContent.Alpha = Throb;
    }

    void Show(Sprite bar, float rate)
    {
        bar.Alpha = rate > 0 ? 1 : 0;
        bar.Width = MathF.Max(GaugeWidth * rate, bar.Height);
    }
}
