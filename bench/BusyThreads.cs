namespace Lanelight.Bench;

/// <summary>Threads that only spin, so that a measurement has to share the processor.</summary>
static class BusyThreads
{
    public static void Start(int count, CancellationTokenSource over)
    {
        for (var i = 0; i < count; i++)
            new Thread(Spin) { IsBackground = true }.Start();

        void Spin()
        {
            while (!over.IsCancellationRequested)
                Thread.SpinWait(1000);
        }
    }
}
