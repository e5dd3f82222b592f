/*
 * Words the line for a newly opened chapter by its story type, main or band; for any other type it
 * logs an error and leaves the label's text as it was.
 */
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>A line that names a chapter which a new rank has opened.</summary>
public sealed class StoryOpenChapterLabel : Component
{
    public required Label chapterLabel { get; init; }

    public void Setup(string caption, string storyType)
    {
        if (storyType == NewlyOpenedContent.MAIN_STORY)
            chapterLabel.Text = Word("dialog_rankUp_mainStoryOpenChapter", caption);
        else if (storyType == NewlyOpenedContent.BAND_STORY)
            chapterLabel.Text = Word("dialog_rankUp_bandStoryOpenChapter", caption);
        else
            Log.Error($"[Setup] story type is invalid > story type : {storyType}");
    }
}
