/*
 * Checks when a co-op fever is won, what it does to the score and how its points are kept. The
 * score test plays a scripted chart and compares single hits with one taken before the fever,
 * while the points test calls the fever manager directly and needs no hits at all. The solo test
 * replays the same chart without further players. Positions count 192 steps to a bar, so hits must
 * be asked for in rising order.
 */
using Lanelight.Engine;
using Lanelight.Game.Tests.Play;
using Lanelight.Play;
using static Lanelight.Play.GameCommandType;
using static Lanelight.Play.InGameCutinController;

namespace Lanelight.Game.Tests.Show;

/// <summary>The fever of a co-op play on easy, where four notes are enough.</summary>
public sealed class FeverTests : LivePlayTest
{
    public FeverTests() => HasBand = true;

    static FeverTimeManager Fever => Game.FeverTimeManager;

    /// <summary>A chance in bar 1 with four fever notes, the fever in bar 2 with one note, and one more note after it.</summary>
    static readonly string[] Chart =
    [
        "#WAV0Acmd_fever_ready.wav", "#WAV0Bcmd_fever_start.wav", "#WAV0Ccmd_fever_end.wav", "#WAV0Dfever_note.wav",
        "#00101:0A", "#00111:000D0D0D0D000000", "#00201:0B", "#00211:0001", "#00301:0C", "#00311:0001",
    ];

    /// <summary>
    /// Returns what one hit adds to the score, by taking the total before and after it.
    /// </summary>
    static int Hit(int position, int framesLate = 0)
    {
        var before = Record.score;
        StepTo(position, framesLate);
        Press(1);
        Lift();
        return Record.score - before;
    }

    [Theory]
    [InlineData(0, FeverTimeState.FeverLevel_1, 2)]
    [InlineData(6, FeverTimeState.FeverTimeFailed, 1)]
    public void The_score_doubles_only_when_everybody_has_hit_enough(int lastIsLate, FeverTimeState outcome, int factor)
    {
        Begin(Chart, players: 3);
        // Slot 1 of the eight in bar 1 lies at 192 + 24 = 216. The chance is open but the fever
        // has not begun, so this hit gives the undoubled score.
        var plain = Hit(216);
        Hit(240);
        Hit(264, framesLate: 4);
        // Four frames late on the third note still leaves enough points; six frames late on this
        // one does not.
        Hit(288, lastIsLate);
        Assert.Equal(0.45f, Game.BgCoverManager.Sprite.Alpha, 3);

        // The note halfway through bar 2 lies at 2 × 192 + 96 = 480, after the start command.
        Assert.Equal(plain * factor, Hit(480));
        Assert.Equal((outcome, factor == 2), (Fever.FeverTimeState, Fever.FeverTimer > 0));
        Assert.Equal(0, Game.BgCoverManager.Sprite.Alpha);
        Assert.NotEqual(CutinType.FeverChanceClear, Game.InGameCutInController.CurrentCutin);
        Assert.Equal(factor == 2, Game.PsylliumManager!.Mode == PsylliumManager.PsylliumMode.Fever);

        Assert.Equal(plain, Hit(672));
        Assert.Equal(FeverTimeState.None, Fever.FeverTimeState);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Points_never_fall_and_count_only_during_the_chance()
    {
        Begin(["#00911:01"], players: 2);
        List<int> passed = [];
        // The reset to None is left out, so the list holds only the players who passed.
        Fever.RegisterCallbackFeverStatePassConditionsChanged((index, state, _) =>
            passed.AddRange(state == FeverTimeState.None ? [] : [index]));

        Fever.StartFeverTimeCommand(FeverReady);
        Fever.UpdateFeverPointFromMasterReceived([80, 79]);
        // Lower values arriving later must not replace the 80 and 79 already held.
        Fever.UpdateFeverPointFromMasterReceived([10, 10]);
        Assert.Equal([80, 79, 0, 0, 0], Fever.GetFeverPointFromMaster(1));

        Fever.StartFeverTimeCommand(FeverStart);
        // The second player's missing point comes after the start and no longer turns the failure
        // around.
        Fever.UpdateFeverPointFromMasterReceived([80, 80]);
        Assert.Equal(FeverTimeState.FeverTimeFailed, Fever.FeverTimeState);
        Assert.Equal([0], passed);
        Assert.Null(Game.InGameCutInController.CurrentCutin);
    }

    [Fact]
    public void A_player_alone_has_no_fever()
    {
        Begin(Chart);
        var plain = Hit(216);
        Assert.Equal([plain, plain, plain, plain], [Hit(240), Hit(264), Hit(288), Hit(480)]);
        Assert.False(Fever.Exists());
    }
}
