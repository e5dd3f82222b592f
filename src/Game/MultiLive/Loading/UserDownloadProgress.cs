namespace Lanelight.MultiLive;

/// <summary>How far one player has come with the downloads for a play.</summary>
public sealed class UserDownloadProgress : Component
{
    const float Width = 560;

    readonly GaugeController progressBar = Gauge("Bar", Width, 14);
    readonly Label progressLabel = Label("Percent", Type.Strong).ToTheLeft();
    readonly Label loadLabel = Label("State", Type.Caption).ToTheRight();

    /// <summary>Hidden until it is initialised.</summary>
    public static UserDownloadProgress Template()
    {
        var cell = new UserDownloadProgress();
        return Group("Progress",
            cell.loadLabel.At(-Width / 2, 14),
            cell.progressLabel.At(Width / 2, 14),
            cell.progressBar.At(0, -14)).Hidden().Put(cell);
    }

    public void InitializeForStoryLive() => Object.Active = true;

    /// <param name="progressRate">From 0 to 1.</param>
    public void SetProgress(float progressRate)
    {
        progressBar.Init(GaugeType.Normal, 0, 1, progressRate);
        progressLabel.Text = $"{(int)(progressRate * 100)}%";
        loadLabel.Text = progressRate >= 1 ? Word("multiPlay_userDownloadProgress_done") : "";
    }
}
