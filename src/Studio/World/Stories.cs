using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>Chapters, talks after a live, comics.</summary>
static class Stories
{
    public static void AddTo(SuiteMasterGetResponse master, Tables tables)
    {
        master.masterMainStoryMap = new() { entries = tables.ById("main_stories", row => row.mainStoryId, MainStory) };

        var bands = tables["band_stories"].Select(BandStory).ToLookup(story => story.bandId);
        MasterBandStoryMap Of(uint band) => new() { entries = bands[band].ToOrdered(story => story.bandStoryId, story => story) };
        master.masterCorvantaStoryMap = Of(1);
        master.masterEbbenhallStoryMap = Of(2);
        master.masterTamberluxStoryMap = Of(3);
        master.masterSolvinetteStoryMap = Of(4);
        master.masterNightvaneStoryMap = Of(5);

        master.masterAfterLiveTalkMap = new()
        {
            entries = tables.ById("after_live_talks", row => row.afterLiveTalkId, entry => entry.As<MasterAfterLiveTalk>("outcome")),
        };
        master.masterSingleFrameCartoonList = new() { entries = [.. tables.All<MasterSingleFrameCartoon>("comics")] };
    }

    static MasterMainStory MainStory(Entry entry)
    {
        var story = entry.As<MasterMainStory>("stars");
        story.releaseConditions = story.releaseConditions?.Replace("{0}", entry["releasePlayerRank"]);
        story.rewards = [new() { resourceType = "star", quantity = entry.Number("stars") }];
        return story;
    }

    static MasterBandStory BandStory(Entry entry)
    {
        var story = entry.As<MasterBandStory>("stars");
        story.releaseConditions = story.releaseConditions?.Replace("{0}", entry["releasePlayerRank"]);
        story.rewards = [new() { resourceType = "star", quantity = entry.Number("stars") }];
        return story;
    }
}
