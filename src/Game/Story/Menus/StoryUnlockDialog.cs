/*
 * Announces a newly opened chapter of a main, band or event story with its cover and a line of
 * text. Each kind has its own entry method, which looks the chapter up and words the line, then
 * passes both to Show. An entry method that doesn't find its chapter returns without changing
 * anything.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>Announces a chapter that has just opened, with its cover. An unknown chapter leaves the dialog empty.</summary>
public sealed class StoryUnlockDialog : ConfirmCommonDialog, ITemplate, IUnlockNotice, IBandStoryNotice
{
    const float HeaderBackWidth = 430;

    readonly UITextureLoader textureLoader = LoadedPicture("Cover", 560, 315);
    readonly UITextureLoader logoTextureLoader = BandLogo(170);
    /// <summary>
    /// Stays hidden at width 0 until a band's logo has loaded, so main and event stories don't show
    /// it.
    /// </summary>
    readonly Sprite headerBack = Picture("LogoBack", "leaning", 0, 58).Hidden();

    public static new SceneObject Template()
    {
        var text = Label("Text", Type.Body).Within(780);
        var dialog = new StoryUnlockDialog { ContentsText = text };
        return Window(dialog, DialogSize.L, null, Group("Contents",
            Picture("Tray", "tray", 560, 315).At(0, 30),
            Framed(dialog.textureLoader.Texture).At(0, 30),
            dialog.headerBack.At(0, -112),
            dialog.logoTextureLoader.At(0, -112),
            text.At(0, -172)), "dialog_button_ok");
    }

    public override void Open()
    {
        base.Open();
        depthToFront();
        SoundManager.Instance.PlaySEOneShot("SE_DIALOG_HAPPY");
    }

    public void Init(uint mainStoryId)
    {
        if (Chapter.OfMainStory(mainStoryId) is { } chapter)
            Show(chapter, Word("dialog_unlockMainStory_contentsText", chapter.Title));
    }

    /// <summary>
    /// Both the chapter and the band must be known, as the text names them both; otherwise not even
    /// the logo is loaded.
    /// </summary>
    public void Init(uint bandId, uint bandStoryId)
    {
        if (Chapter.OfBandStory(bandId, bandStoryId) is not { } chapter || MasterDataManager.Instance.GetMasterBand(bandId) is not { } band)
            return;
        logoTextureLoader.LoadLogo(bandId, _ => (headerBack.Width, headerBack.Object.Active) = (HeaderBackWidth, true));
        Show(chapter, Word("dialog_unlockBandStory_contentsText", band.bandName, chapter.Title));
    }

    public void SeupEventStory(uint eventId, uint seq)
    {
        if (Chapter.OfEventStory(eventId, seq) is { } chapter)
            Show(chapter, Word("dialog_unlockEventStory_contentsText", chapter.Title));
    }

    /// <summary>
    /// The text is there at once, while the cover comes from its bundle through the loader.
    /// </summary>
    void Show(Chapter chapter, string text)
    {
        ContentsText!.Text = text;
        textureLoader.Load(chapter.CoverBundle, chapter.CoverFile);
    }
}
