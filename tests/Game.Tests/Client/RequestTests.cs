/*
 * Sends API requests to a test server and checks the state in which they end, the dialog that
 * follows and whether taps are held off. Server.Order tells the server beforehand how to treat a
 * matching request, so an order has to be given before the request it is meant for. Run sends a
 * request, adds its final state to ends through the callback and steps the engine until that state
 * is there. Press then answers the dialog, and a retry reports through the same callback, so that
 * ends grows by one more state.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Game.Tests.Client;

public sealed class RequestTests : RequestTest
{
    /// <summary>
    /// Holds one state per finished attempt, in the order of ending, so a request that fails and is
    /// then retried with success leaves two entries. xUnit makes a new instance of the class for
    /// each test, which is why nobody clears the list.
    /// </summary>
    readonly List<APIState> ends = [];

    /// <summary>
    /// Builds a new request at each read, so a value taken before a purchase can be compared with
    /// one taken after it.
    /// </summary>
    static uint Stars => Answer(new GetUserAPI(new()))!.userGamedata!.freeStar;

    static bool IsCovered => Screens.CoverCollider.Active;

    /// <summary>
    /// The failure text follows "fail * *", which matches any method and path, and may carry an
    /// error code after the HTTP status. Status and code count together: 426 with
    /// application_update_required gives UpdateRequired, but 426 alone, or 409 with the same code,
    /// stays an HttpClientError.
    /// </summary>
    [Theory]
    [InlineData("503", APIState.ServerMaintenance, "dialog_error_maintenanceMessage")]
    [InlineData("500", APIState.HttpServerError, "dialog_error_connectionFailedMesage")]
    [InlineData("302", APIState.UnknownFailed, "dialog_error_connectionFailedMesage")]
    [InlineData("404 nothing", APIState.HttpClientError, "dialog_error_connectionFailedMesage")]
    [InlineData("409 application_update_required", APIState.HttpClientError, "dialog_error_connectionFailedMesage")]
    [InlineData("426", APIState.HttpClientError, "dialog_error_connectionFailedMesage")]
    [InlineData("426 application_update_required", APIState.UpdateRequired, "dialog_appUpdate_message")]
    [InlineData("426 master_data_update_required", APIState.UpdateDataRequired, "dialog_error_updateDataVersion")]
    [InlineData("426 assetbundle_update_required", APIState.UpdateDataRequired, "dialog_error_updateDataVersion")]
    [InlineData("cut", APIState.UnknownFailed, "dialog_error_connectionFailedMesage")]
    [InlineData("stall", APIState.Timeout, "dialog_error_connectionTimeOutMesage")]
    public void Every_failure_has_its_state_and_its_dialog(string failure, APIState state, string message)
    {
        Server.Order($"fail * * {failure}");
        Run(new GetServerSystemAPI(), isStalled: failure == "stall");
        Assert.Equal([state], ends);
        Assert.False(IsCovered);
        Assert.Contains(WordingManager.LoadWord(message), Texts(Dialog!));
    }

    /// <summary>
    /// When the answer is cut off, the client can't tell whether the stars were taken, so the
    /// attempt ends as UnknownFailed and IsBehind is set. The retry must not be booked a second
    /// time: the balance may fall by one CONTINUE_STAR, where two bookings would take twice that.
    /// </summary>
    [Fact]
    public void A_purchase_whose_answer_is_lost_is_paid_once()
    {
        var stars = Stars;
        Server.Order("fail POST user/{user}/music/{music}/continue cut");
        Run(new Purchase());
        Assert.True(APIManager.Instance.IsBehind);
        Press("OkButton");
        Settle(() => ends.Count == 2);
        Assert.Equal([APIState.UnknownFailed, APIState.SuccessComplete], ends);
        Assert.False(APIManager.Instance.IsBehind);
        Assert.Equal(stars - GameDefine.CONTINUE_STAR, Stars);
    }

    /// <summary>
    /// The time spent waiting for a silent server halves from 4 to 2 to 1 seconds and then stays at
    /// 1. Once LostAnswers is cleared, the next lost answer starts again at 4.
    /// </summary>
    [Fact]
    public void After_a_lost_answer_a_silent_server_holds_screens_up_less_each_time()
    {
        LoseAnswer();
        Assert.Equal([4, 2, 1, 1], [SecondsToCatchUp(), SecondsToCatchUp(), SecondsToCatchUp(), SecondsToCatchUp()]);
        APIManager.Instance.LostAnswers.Clear();
        LoseAnswer();
        Assert.Equal(4, SecondsToCatchUp());

        void LoseAnswer()
        {
            Server.Order("fail POST user/{user}/music/{music}/continue cut");
            Run(new Purchase());
        }

        // Measures in engine time how long CatchUp runs while the server keeps silent. Rounding to
        // whole seconds absorbs the fraction by which the last step overshoots.
        double SecondsToCatchUp()
        {
            Server.Order("fail GET suite/user/{user} stall");
            // Tuple elements are evaluated from left to right, so the clock is read before the
            // routine starts.
            var (start, wait) = (Time.RealTime, APIManager.Instance.StartRoutine(APIManager.Instance.CatchUp()));
            // The server does tell its time, however busy the machine is.
            for (var steps = 0; steps < 6; steps++)
            {
                // Gives background work up to 100 milliseconds before each of the six steps, so
                // the engine's clock can't run far ahead of an answer that is on its way.
                Background.WaitForIdle(TimeSpan.FromMilliseconds(100));
                Step();
            }
            Settle(() => wait.HasEnded, isStalled: true);
            return Math.Round(Time.RealTime - start);
        }
    }

    [Fact]
    public void A_server_that_is_gone_can_be_tried_again()
    {
        Server.Order("off");
        Run(new GetServerSystemAPI());
        Assert.Contains(WordingManager.LoadWord("dialog_error_serverConnectionFailedMesage"), Texts(Dialog!));
        Server.Order("on");
        Press("OkButton");
        Settle(() => ends.Count == 2);
        Assert.Equal([APIState.ConnectionFailed, APIState.SuccessComplete], ends);
    }

    [Fact]
    public void One_answer_is_enough_for_all_requests_that_found_the_server_gone()
    {
        Server.Order("off");
        for (var i = 0; i < 3; i++)
            VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI(), core => ends.Add(core.Result!.state));
        Settle(() => ends.Count == 3);
        // Half a second gives a second or third dialog time to open, which Assert.Single would
        // then catch.
        Seconds(0.5);
        Assert.Single(DialogLayer.GetAllBelow<AbstractDialog>());
        Server.Order("on");
        Press("OkButton");
        // One press sends all three requests again: three failures and three successes make six
        // states, and ends[3..] below leaves out the failures.
        Settle(() => ends.Count == 6);
        Seconds(0.5);
        Assert.All(ends[3..], state => Assert.Equal(APIState.SuccessComplete, state));
        Assert.Null(Dialog);
    }

    /// <summary>
    /// RetryCancel offers the way out, and Restart decides what follows it: cancelling calls the
    /// last callback once and then brings a second dialog, whose confirmation loads the Title
    /// scene. That scene is registered here without objects, just so that it can be loaded.
    /// </summary>
    [Fact]
    public void Who_gives_up_may_have_to_begin_anew()
    {
        Scene.Register("Title", () => []);
        var givenUp = 0;
        Server.Order("fail * * 500");
        VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI(), core => ends.Add(core.Result!.state), () => givenUp++,
            AfterErrorDetectionType.RetryCancel, AfterInterruptionType.Restart);
        Settle(() => ends.Count > 0);
        Press("CancelButton");
        Seconds(0.5);
        Assert.Equal(1, givenUp);
        Assert.Contains(WordingManager.LoadWord("dialog_error_backToTitleMessage"), Texts(Dialog!));
        Press("ConfirmButton");
        Assert.Equal("Title", Scene.Name);
    }

    [Fact]
    public void A_caller_can_have_its_own_way_with_a_failure()
    {
        Server.Order("fail * * 404 nothing");
        // An order is used up by the request it fails, and two requests follow, so it is given
        // twice.
        Server.Order("fail * * 404 nothing");
        string? heard = null;
        Run(new GetServerSystemAPI(), (http, error) =>
        {
            // The hook gets the HTTP status and the server's error code, and what it returns
            // replaces the usual message, buttons and follow-up.
            heard = $"{http.ResultInfo.StatusCode} {error.Response!.errorCode}";
            return new("Nobody is home", AfterErrorDetectionType.Ok, AfterInterruptionType.Stay);
        });
        Assert.Equal("404 nothing", heard);
        Assert.Contains("Nobody is home", Texts(Dialog!));
        Press("ConfirmButton");
        Seconds(0.5);

        // With Through the failure goes to the caller alone and no dialog opens.
        Run(new GetServerSystemAPI(), (_, _) => new("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay));
        Assert.Null(Dialog);
    }

    [Fact]
    public void Taps_are_held_off_until_the_last_request_has_ended()
    {
        // The pattern matches the GetUserAPI request but not the GetServerSystemAPI one, so the
        // second request ends while the first is still waiting and keeps the cover up.
        Server.Order("fail GET user/{user} stall");
        var slow = VaskAPIExecutor.Instance.Execute(new GetUserAPI(new()), null, errorDialogType: AfterErrorDetectionType.Through);
        Run(new GetServerSystemAPI());
        Assert.Equal([APIState.SuccessComplete], ends);
        Assert.True(IsCovered);
        slow.Abort();
        Settle(() => slow.Result != null);
        Assert.Equal(APIState.Interrupted, slow.Result!.state);
        Assert.False(IsCovered);
    }

    [Fact]
    public void Answers_that_outlive_their_scene_are_kept_and_told_to_nobody()
    {
        Scene.Register("next", () => []);
        var wasTold = false;
        // Puts an empty record in place, so a userId other than 0 can later come only from the
        // answer to the request.
        UserDataManager.Instance.UpdateGamedata(new());
        // Sent at the end of the scene's last step: a quick server would answer an earlier request within the scene.
        Scene.Add(new SceneObject("Sender", new AtEndOfStep(() =>
            VaskAPIExecutor.Instance.Execute(new SuiteUserAPI(), _ => wasTold = true))));
        Scene.Load("next");
        // This one step sends the request from OnLateUpdate and then leaves the scene, so the
        // answer arrives after the sender's scene is gone.
        Step();
        Settle(() => User.UserInfo!.userId != 0);
        Assert.False(wasTold);
        Assert.False(APIManager.Instance.IsExecutingUpdateAPI());
    }

    [Fact]
    public void What_cannot_be_sent_fails_like_everything_else()
    {
        Run(new Unsendable());
        Assert.Equal([APIState.SentFailed], ends);
        Assert.NotNull(Dialog);
        // An enumerator that ends at its first MoveNext has nothing to wait for, so the unsent
        // request is not counted as still running.
        var all = APIManager.Instance.WaitFinishAllAPI();
        Assert.False(all.MoveNext());
    }

    /// <summary>
    /// Counts from the present length of ends, so a test can call it several times. The callback
    /// must not come from within Execute: the hook is set only after Execute returns, and a failure
    /// reported earlier would miss it.
    /// </summary>
    void Run<A, B>(APICaller<A, B> caller, ApiErrorHandlingMessageChangeHandler? hook = null, bool isStalled = false)
    {
        var before = ends.Count;
        var request = VaskAPIExecutor.Instance.Execute(caller, core => ends.Add(core.Result!.state));
        request.ErrorHandlingMessageChange = hook;
        Assert.Equal(before, ends.Count);
        Assert.True(IsCovered);
        Settle(() => ends.Count > before, isStalled);
    }

    /// <summary>
    /// Needs an open dialog, since a null Dialog throws here. The step after the tap lets the
    /// engine act on it.
    /// </summary>
    static void Press(string button)
    {
        Seconds(0.3);
        Tap(Dialog!.Object.FindDeepest(button)!);
        Step();
    }

    static List<string> Texts(Component item) => [.. item.Object.GetAllBelow<Label>().Select(label => label.Text)];

    /// <summary>
    /// Its path fits the ordered pattern "user/{user}/music/{music}/continue", with 24 in the place
    /// of {music}.
    /// </summary>
    sealed class Purchase() : APICaller<EmptyRequest, UserGamedata>(Method.POST, new())
    {
        protected override string Path => $"/user/{PlayerId}/music/24/continue";
    }

    sealed class Unsendable() : APICaller<NoticeListRequest, EmptyResponse>(Method.POST, new())
    {
        protected override string Path => "";
    }

    /// <summary>
    /// Acts at the end of each step for as long as its scene lives, so a test that wants the action
    /// once has to leave the scene after one step.
    /// </summary>
    sealed class AtEndOfStep(Action act) : Component
    {
        protected internal override void OnLateUpdate() => act();
    }
}
