using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Server.Players;

/// <summary>Which chapters of the main story and the bands' stories a player may read. Their lists hold the newest first.</summary>
partial class Player
{
    /// <summary>
    /// Opens every chapter and area that the player has earned by now, in story order, and returns them for the answer's
    /// <c>newlyOpenedContents</c>. Call it after anything that raises a rank or moves the tutorial on; a second call opens nothing.
    /// </summary>
    public List<NewlyOpenedContent> OpenChapters() =>
        [.. OpenMainChapters(), .. Tables.userBandRankMap!.entries!.Values.SelectMany(OpenBandChapters), .. Town.OpenAreas()];

    /// <summary>All chapters of a band and the player's open ones; null for a band without a story.</summary>
    public (MasterBandStoryMap All, UserBandStoryList Open)? BandStory(uint bandId) => (BandIdName)bandId switch
    {
        BandIdName.Corvanta => (call.Master.masterCorvantaStoryMap!, Tables.userCorvantaStoryList!),
        BandIdName.Ebbenhall => (call.Master.masterEbbenhallStoryMap!, Tables.userEbbenhallStoryList!),
        BandIdName.Tamberlux => (call.Master.masterTamberluxStoryMap!, Tables.userTamberluxStoryList!),
        BandIdName.Solvinette => (call.Master.masterSolvinetteStoryMap!, Tables.userSolvinetteStoryList!),
        BandIdName.Nightvane => (call.Master.masterNightvaneStoryMap!, Tables.userNightvaneStoryList!),
        _ => null,
    };

    /// <summary>The state of the tutorial in which a main chapter is read; null for the chapters that come after the tutorial.</summary>
    public static TutorialState? TutorialStateOf(MasterMainStory chapter) => chapter.seq switch
    {
        1 => TutorialState.start,
        2 => TutorialState.read_story_1,
        3 => TutorialState.read_story_2,
        _ => null,
    };

    /// <summary>Nobody can read a chapter that the world has no longer. An unread one would hold back all that come after it.</summary>
    void ForgetDroppedChapters()
    {
        var main = Tables.userMainStoryList!;
        main.entries = [.. (main.entries ?? [])
            .Where(own => own.status != UserStory.STATUS_UNREAD || call.Master.masterMainStoryMap!.IsExist(own.storyId))];
        foreach (var band in Tables.userBandRankMap!.entries!.Keys)
            if (BandStory(band) is var (all, open))
                open.entries = [.. (open.entries ?? [])
                    .Where(own => own.status != UserStory.STATUS_UNREAD || all.IsExist(own.bandStoryId))];
    }

    IEnumerable<NewlyOpenedContent> OpenMainChapters()
    {
        var open = Tables.userMainStoryList!;
        foreach (var chapter in call.Master.masterMainStoryMap!.entries!.Values.OrderBy(chapter => chapter.seq))
        {
            if (open.entries?.Any(own => own.storyId == chapter.mainStoryId) == true)
                continue;
            if (chapter.publishedAt > call.Now || chapter.releasePlayerRank > Gamedata.rank || WaitsForReader(chapter))
                yield break;
            open.entries = [new() { userId = Id, storyId = chapter.mainStoryId, status = UserStory.STATUS_UNREAD }, .. open.entries ?? []];
            yield return new() { contentType = NewlyOpenedContent.MAIN_STORY, contentId = chapter.mainStoryId };
        }
    }

    /// <summary>
    /// Nobody is handed a later chapter before they know the one that leads to it. In the tutorial its states open the chapters.
    /// </summary>
    bool WaitsForReader(MasterMainStory chapter) =>
        TutorialStateOf(chapter) is { } state && Registration.tutorialStatus != nameof(TutorialState.end)
            ? !Enum.TryParse(Registration.tutorialStatus, out TutorialState reached) || reached < state
            : Tables.userMainStoryList!.entries is [{ status: UserStory.STATUS_UNREAD }, ..];

    IEnumerable<NewlyOpenedContent> OpenBandChapters(UserBandRank band)
    {
        if (BandStory(band.bandId) is not var (all, open))
            yield break;
        foreach (var chapter in all.entries!.Values.OrderBy(chapter => chapter.seq))
        {
            var id = chapter.bandStoryId;
            if (open.entries?.Any(own => own.bandStoryId == id) == true)
                continue;
            if (chapter.publishedAt > call.Now || chapter.releasePlayerRank > band.bandRank
                || open.entries is [{ status: UserStory.STATUS_UNREAD }, ..])
                yield break;
            var opened = new UserBandStory { userId = Id, bandId = band.bandId, bandStoryId = id, status = UserStory.STATUS_UNREAD };
            open.entries = [opened, .. open.entries ?? []];
            yield return new() { contentType = NewlyOpenedContent.BAND_STORY, contentId = id };
        }
    }
}
