namespace Lanelight.Engine;

/// <summary>Empties a live mixer at the pace of the clock where there is nothing to hear it with.</summary>
sealed class SilentOutput : IDisposable
{
    const int Frames = 256;

    readonly Mixer mixer;
    volatile bool isOver;

    public SilentOutput(Mixer mixer)
    {
        this.mixer = mixer;
        new Thread(Run) { IsBackground = true, Name = "Silent sound", Priority = ThreadPriority.Highest }.Start();
    }

    public void Dispose() => isOver = true;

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
