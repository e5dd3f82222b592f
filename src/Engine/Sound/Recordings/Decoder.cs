/*
 * One background thread serves two queues that other threads fill: each round it tops up the
 * playing streams, and only when none had room does it prepare a single loaded recording.
 */
using System.Collections.Concurrent;

namespace Lanelight.Engine;

/// <summary>Decodes in the background: first what plays, then what was loaded and may be asked for next.</summary>
sealed class Decoder : IDisposable
{
    readonly ConcurrentQueue<RecordingStream> started = [];
    readonly ConcurrentQueue<Recording> loaded = [];
    readonly List<RecordingStream> playing = [];
    readonly AutoResetEvent news = new(false);
    volatile bool isOver;

    public Decoder() => new Thread(Run) { IsBackground = true, Name = "Sound decoder" }.Start();

    public void Add(RecordingStream stream)
    {
        started.Enqueue(stream);
        news.Set();
    }

    public void Add(IEnumerable<Recording> recordings)
    {
        foreach (var recording in recordings)
            loaded.Enqueue(recording);
        news.Set();
    }

    public void Dispose()
    {
        // Set before the signal, or the woken thread could miss it and go back to sleep.
        isOver = true;
        news.Set();
    }

    void Run()
    {
        while (!isOver)
        {
            while (started.TryDequeue(out var stream))
                playing.Add(stream);
            playing.RemoveAll(static stream => stream.IsOver);

            var isBusy = false;
            foreach (var stream in playing)
                isBusy |= stream.Fill();
            if (isBusy)
                continue;
            // One recording a round, so that streams are refilled in between. While any play, it
            // wakes after 50 ms at the latest, since reading from them raises no signal.
            if (loaded.TryDequeue(out var recording))
                recording.Prepare();
            else
                news.WaitOne(playing.Count > 0 ? 50 : Timeout.Infinite);
        }
    }
}
