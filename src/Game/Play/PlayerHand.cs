using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// Plays the running song with touches, for tests and tools: it reads the chart and comes so many seconds late to
/// every note, or lets all of them pass. When its life has run out it gives up.
/// </summary>
public sealed class PlayerHand(float secondsLate, bool misses = false) : Component
{
    const long FirstSource = 1000;

    readonly List<Gesture> active = [];
    Gesture[]? gestures;
    int next;
    AbstractDialog? offer;

    /// <summary>"perfect", "great", "miss", or by how many milliseconds it comes late; none for anything else.</summary>
    public static PlayerHand? From(string skill) => skill switch
    {
        "perfect" => new PlayerHand(0),
        "great" => new PlayerHand(4 * BMSDefine.OneFrameIntervalIn60),
        "miss" => new PlayerHand(0, misses: true),
        _ => float.TryParse(skill, System.Globalization.CultureInfo.InvariantCulture, out var milliseconds)
            ? new PlayerHand(milliseconds / 1000) : null,
    };

    /// <summary>What it touches now is judged in the next step, against the notes as they are after this one.</summary>
    protected override void OnLateUpdate()
    {
        if (Scene.Find<InGameManager>() is not { } play)
            return;
        if (play.GameStateCurrent_ == GameState.GameOverMotionFirstStart)
            GiveUp(play);
        if (misses || !play.GameStateCurrent_.HasSound())
            return;

        gestures ??= ReadChart(play);
        while (next < gestures.Length && gestures[next].IsNear)
            active.Add(gestures[next++]);
        active.RemoveAll(static gesture => gesture.Step());
    }

    Gesture[] ReadChart(InGameManager play) => [.. play.NoteManager_.Chart.Moments.SelectMany(static moment => moment.informationList_)
        .Select((note, i) => new Gesture(play, note, FirstSource + i, secondsLate))];

    /// <summary>Offered to go on it declines; asked whether it is sure, it says yes. It takes its time, as buttons want it.</summary>
    void GiveUp(InGameManager play)
    {
        if (Time.Frame % Time.StepsPerSecond != 0 ||
            Scene.Find<SelectableCommonDialog>() is not { CurrentState: AbstractDialog.DialogState.Show } dialog)
            return;
        offer ??= dialog;
        var button = dialog == offer ? dialog.CancelButton : dialog.OkButton;
        var place = play.UICamera_.ToScreen(button.Object.WorldPosition);
        Input.Press(FirstSource, new Vector2(place.X, place.Y));
        Input.Lift(FirstSource);
    }

    /// <summary>One finger on one note, from its touch to its lift.</summary>
    sealed class Gesture(InGameManager play, NoteInformation note, long source, float secondsLate)
    {
        const float FlickShare = 0.08f;

        bool isDown;
        bool isOver;

        /// <summary>Less than a second is left until it begins.</summary>
        public bool IsNear => Notes.SecondsSince(note.AbsolutePos) > secondsLate - 1;

        NoteManager Notes => play.NoteManager_;

        bool HasFlickEnd => note.GameNoteType == GameNoteType.Flick || note.AfterNoteType == AfterNoteType.Flick ||
            (note.slideNoteList is [.., var last] && last.GameNoteType.IsSlideFlickEnd());

        int End => note.slideNoteList is [.., var last] ? last.AbsolutePos
            : note.GameNoteType == GameNoteType.Long ? note.AfterNoteAbsolutePos : note.AbsolutePos;

        /// <summary>True when the finger has lifted.</summary>
        public bool Step()
        {
            if (isOver)
            {
                Input.Lift(source);
                return true;
            }
            if (!isDown)
            {
                isDown = IsTime(note.AbsolutePos);
                if (isDown)
                    Input.Press(source, Place());
                return false;
            }

            isOver = IsTime(End);
            Input.Move(source, Place() + (isOver && HasFlickEnd ? new Vector2(0, Display.Width / 2 * FlickShare) : default));
            if (!isOver || HasFlickEnd)
                return false;
            Input.Lift(source);
            return true;
        }

        /// <summary>The nearest step to the moment at which the finger acts.</summary>
        bool IsTime(int position) => Notes.SecondsSince(position) >= secondsLate - BMSDefine.OneFrameIntervalIn60 / 2;

        /// <summary>Over the lane's button; along a slide, on the way to its next piece.</summary>
        Vector2 Place()
        {
            var (from, to) = (note, note);
            foreach (var piece in note.slideNoteList)
            {
                from = to;
                to = piece;
                if (Notes.SecondsSince(piece.AbsolutePos) < secondsLate)
                    break;
            }
            var length = Notes.SecondsSince(from.AbsolutePos) - Notes.SecondsSince(to.AbsolutePos);
            var share = length <= 0 ? 1 : Math.Clamp((Notes.SecondsSince(from.AbsolutePos) - secondsLate) / length, 0, 1);
            return Between.At(play.ScreenPointOf((int)from.buttonType_), play.ScreenPointOf((int)to.buttonType_), share);
        }
    }
}
