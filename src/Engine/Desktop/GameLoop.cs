namespace Lanelight.Engine.Desktop;

/// <summary>
/// Turns real time into steps and pictures. A monitor of 60 Hz gets one step for each picture; at any other rate
/// pictures show the moment between the last two steps. Missed steps are made up for, up to a second's worth.
/// </summary>
public sealed class GameLoop(Window window)
{
    const int MostSteps = Time.StepsPerSecond;
    const double StepSeconds = 1.0 / Time.StepsPerSecond;

    readonly Renderer renderer = new(window.Graphics);
    readonly SleepWatch machine = new();

    /// <summary>The moment up to which steps have run.</summary>
    double stepped;

    /// <summary>How many pictures the loop has presented.</summary>
    public long Pictures { get; private set; }

    /// <summary>Runs the game until its window closes.</summary>
    public void Run()
    {
        stepped = WindowInput.Now;
        var begun = stepped - Time.RealTime;
        using var mixer = Mixer.Main = new Mixer(() => WindowInput.Now - begun);
        // A sound device may take its time to open; the first picture doesn't wait for it.
        TakeStep(double.PositiveInfinity);
        window.Show();
        Draw();
        using var speakers = new SpeakerOutput(mixer, Path.Combine(App.CacheFolder, "sound-frames.txt"), window.IsDrawnInSoftware);
        while (!window.IsClosed && !App.IsEnding)
        {
            // What comes while it waits takes part in the next step.
            if (!window.HasVSync)
                WaitUntil(stepped + StepSeconds);
            window.ReadEvents();
            // A game in an open window has slept with its machine, and wakes up like a minimised one.
            if (machine.HasSlept() || window.IsMinimised)
                Sleep();
            else
                ShowNext();
        }
    }

    public void Draw(float share = 1)
    {
        Submit(share);
        Present();
    }

    /// <summary>Hands a picture to the graphics card, which shows it when presented.</summary>
    public void Submit(float share = 1) => renderer.Draw(share);

    public void Present()
    {
        window.Graphics.Present();
        Pictures++;
    }

    /// <summary>Draws a picture without presenting it, and reads its pixels.</summary>
    public Formats.Picture TakePicture()
    {
        renderer.Draw(1);
        var picture = window.ReadView();
        window.Graphics.Present();
        return picture;
    }

    void ShowNext()
    {
        var isLocked = window.HasVSync && Math.Abs(window.RefreshRate - Time.StepsPerSecond) < 0.9;
        var due = (WindowInput.Now - stepped) / StepSeconds;
        var steps = isLocked ? StepsForRefresh(due) : (int)due;
        if (steps > MostSteps)
        {
            Time.Skip((steps - MostSteps) * StepSeconds);
            stepped += (steps - MostSteps) * StepSeconds;
            steps = MostSteps;
        }
        for (var i = 1; i <= steps; i++)
            TakeStep(touchesUntil: i == steps ? double.PositiveInfinity : stepped + StepSeconds);
        Draw(isLocked || !window.HasVSync ? 1 : (float)(due - Math.Floor(due)));
    }

    void TakeStep(double touchesUntil)
    {
        stepped += StepSeconds;
        App.Step(touchesUntil);
    }

    /// <summary>Refreshes come a little early or late; as long as the sum fits, each of them takes one step.</summary>
    static int StepsForRefresh(double due) => due is > 0.25 and < 1.75 ? 1 : (int)Math.Round(due);

    void Sleep()
    {
        Scene.Pause(true);
        Mixer.Main.PauseAll();
        while (window is { IsMinimised: true, IsClosed: false })
        {
            Thread.Sleep(50);
            window.ReadEvents();
        }
        var asleep = WindowInput.Now - stepped;
        Time.Skip(asleep);
        stepped += asleep;
        Mixer.Main.ResumeAll();
        Scene.Pause(false);
    }

    /// <summary>Sleeps for most of the time and spins for the rest, since sleeping is coarse.</summary>
    void WaitUntil(double moment)
    {
        while (true)
        {
            var rest = moment - WindowInput.Now;
            if (rest <= 0)
                return;
            if (rest > 0.002)
                Thread.Sleep((int)((rest - 0.0015) * 1000));
            else
                Thread.SpinWait(50);
        }
    }
}
