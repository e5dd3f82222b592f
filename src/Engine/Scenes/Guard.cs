namespace Lanelight.Engine;

/// <summary>Calls what the game has given to the engine. A failure is logged and ends only that call.</summary>
static class Guard
{
    public static void Call(Action? callback, object owner, string moment)
    {
        if (callback != null)
            Call(static call => call(), callback, owner, moment);
    }

    public static void Call<T>(Action<T> callback, T argument, object owner, string moment)
    {
        try
        {
            callback(argument);
        }
        catch (Exception e)
        {
            Log.Error($"{owner} failed {moment}", e);
        }
    }

    /// <summary>Calls each listener of an event by itself, so that all of them hear of it even if one fails.</summary>
    public static void Raise(Action? listeners, string moment)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Call(listener, listener.Target ?? listener.Method, moment);
    }
}
