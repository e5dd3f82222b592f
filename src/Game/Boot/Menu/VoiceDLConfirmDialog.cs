using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>Asks whether to download the voices that are optional, tells their size, and keeps the answer.</summary>
public sealed class VoiceDLConfirmDialog : SelectableCommonDialog, ITemplate
{
    bool isReturnTitle = true;

    public required Label description { get; init; }

    public static new SceneObject Template()
    {
        var text = Label("Description", Type.Body).Within(560, 3);
        return Window(new VoiceDLConfirmDialog { description = text }, DialogSize.S, "dialog_voiceDL_title", text,
            "dialog_voiceDL_download", "dialog_voiceDL_later");
    }

    /// <param name="isReturnTitle">Whether OK leads to the title, after which the start-up download brings the voices.</param>
    /// <param name="wordId">A text whose {0} stands for the megabytes that are still missing.</param>
    public void Setup(bool isReturnTitle, string wordId)
    {
        this.isReturnTitle = isReturnTitle;
        var bundles = AssetBundleManager.Instance;
        var files = bundles.InitCategoryDownloadInfo([nameof(AssetBundleManager.AssetBundleCategory.AdditionalVoice)]);
        description.Text = Word(wordId, files > 0 ? bundles.TotalDownloadFileSize >> 20 : 0);
        if (isReturnTitle)
            description.Text += $"\n{Word("dialog_voiceDL_toTitle")}";
    }

    /// <summary>Keeps the answer, so that the start doesn't ask.</summary>
    public static void Remember(bool isWanted)
    {
        PersistentDataUtility.SaveAdditionalDLSettings(new AdditionalDLSettings { isAdditionalVoiceDL = isWanted });
        ClientConfig.IsAdditionalVoiceDL = isWanted;
    }

    protected override void OnPressOKButton()
    {
        Remember(isWanted: true);
        if (isReturnTitle)
            Scene.Load(SceneNames.Title);
        else
            Close();
        onPressOK?.Invoke();
    }

    protected override void OnPressCancelButton()
    {
        Remember(isWanted: false);
        base.OnPressCancelButton();
    }
}
