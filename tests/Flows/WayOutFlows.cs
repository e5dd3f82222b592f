/*
 * Drives the whole game by script to check what survives, or is cleaned up, when a screen is left
 * without its usual exit. The constructor starts a game on a fresh temporary folder with the
 * regular player, and Dispose closes the game and deletes the folder. The tests mix script steps
 * with direct looks at the client's singletons, which works because the game runs in the test's
 * own process. Steps build on each other, so each script must begin on the screen where the one
 * before it ended.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Flows;

/// <summary>The ways out on which no screen exits: the window closes, or a button or a failed request leads to the title.</summary>
public sealed class WayOutFlows : IDisposable
{
    /// <summary>
    /// The costume's id also appears in the scripts as the button costume163, so the two must
    /// change together.
    /// </summary>
    const uint Marisol = 16, LanternDress = 163;

    readonly string folder = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;
    readonly Driver game;

    public WayOutFlows()
    {
        // Pictures go beside the test program and outlive the run, while the player's data lies in
        // the temporary folder.
        game = new(new DriveOptions("") { Out = Path.Combine(AppContext.BaseDirectory, "pictures"), Data = folder });
        Play("player regular");
    }

    static uint? Worn => UserDataManager.Instance.Character?.Get(Marisol)?.costumeId;

    [Fact]
    public void What_was_chosen_on_the_open_screen_is_kept()
    {
        Play("""
            open MemberList
            tap thumb0
            tap "Got it"
            gone TutorialSlide
            tap ChangeImageButton
            """);
        // Taken while the screen is still open: the picture stored with the card, and the one now
        // on show.
        var (card, chosen) = (Scene.Find<ScreenLayerSituationDetail>()!.UserSituation!, $"{Scene.Find<SituationCard>()!.Illust}");
        // Proves that the tap has not been stored yet; otherwise the check after the title would
        // pass without the way out saving anything.
        Assert.NotEqual(card.illust, chosen);
        Play("""
            tap Header/Menu
            tap MenuListDialog/ToTitle
            wait 1.5
            tap Title/Touch
            on to Home/Band
            """);
        Assert.Equal(chosen, DeckUtility.GetUserSituationData(card.situationId)!.illust);

        // Restarts straight after the tap, so the difficulty must be stored without the song
        // screen being left.
        Play("""
            open MusicSelect
            tap DifficultyButtonhard
            restart
            on to Home/Band
            """);
        Assert.Equal((uint)DifficultyType.hard, PersistentDataUtility.LoadInAppCacheData()!.rhythmGameDifficulty);

        OpenWardrobe();
        Play("""
            tap costume163
            expect costume163 "Worn"
            restart
            on to Home/Band
            """);
        Assert.Equal(LanternDress, Worn);

        // The next season begins before the page is left.
        OpenWardrobe();
        // Moves the server's clock on by 28 days between the choice and the way back; the return
        // to the default costume must be stored all the same.
        Play("""
            tap default
            server time +28d
            tap BackButton
            restart
            on to Home/Band
            """);
        Assert.Null(Worn);
    }

    [Fact]
    public void A_play_that_a_failed_request_ends_leaves_no_music_in_memory_and_lets_the_screen_dim()
    {
        Play("""
            live 24 easy
            wait 1
            """);
        // The name is noted during the play, because it is needed after the play has ended.
        var music = PlayContent.MusicBundle;
        Assert.True(SoundManager.Instance.IsSoundBundleLoaded(music));
        // Set by hand, so that the false expected below can only come from the way to the title.
        App.StaysAwake = true;
        // From here the server answers with 503, and the request sent next runs into it in the
        // middle of the song.
        game.Session.Server!.Order("fail * * 503");
        VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI());
        Play("""
            tap "To the title"
            wait for TitleController
            wait 0.5
            """);
        Assert.Equal((false, false), (SoundManager.Instance.IsSoundBundleLoaded(music), App.StaysAwake));
    }

    /// <summary>
    /// The game goes before the folder, since it keeps its data there.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        App.Begin();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Must start from the home screen, which is why the scripts before it end with "on to
    /// Home/Band". It ends on the costume page of member2, where default and costume163 can be
    /// tapped.
    /// </summary>
    void OpenWardrobe() => Play("""
        tap Home/Band
        expect TalkWindow
        tap Ways/Costume
        on to band4
        tap band4
        expect Introduction "Sunny pop*"
        wait 0.3
        tap member2
        expect default
        expect TalkWindow
        """);

    void Play(string script) => game.Play(script.Split('\n'));
}
