namespace Lanelight.Engine;

/// <summary>Empties a live mixer at the pace of the clock where there is nothing to hear it with.</summary>
sealed class SilentOutput : IDisposable
{
    const int Frames = 256;

    readonly Mixer mixer;
    readonly Thread thread;
    volatile bool isOver;

    public SilentOutput(Mixer mixer)
    {
        this.mixer = mixer;
        thread = new Thread(Run) { IsBackground = true, Name = "Silent sound", Priority = ThreadPriority.Highest };
        thread.Start();
    }

    /// <summary>When it returns, another output may take over: only one thread mixes at a time.</summary>
    public void Dispose()
    {
        isOver = true;
        thread.Join();
    }

    void Run()
    {
        const double Longest = 1, Length = (double)Frames / Mixer.SampleRate;
        var buffer = new float[Frames * 2];
        var due = mixer.RealMoment;
        while (!isOver)
        {
            var now = mixer.RealMoment;
            if (now - due > Longest)
                due = now;
            for (; due <= now; due += Length)
                mixer.Fill(buffer);
            Thread.Sleep((int)Math.Ceiling(Math.Max(0, due - mixer.RealMoment) * 1000));
        }
    }
}
