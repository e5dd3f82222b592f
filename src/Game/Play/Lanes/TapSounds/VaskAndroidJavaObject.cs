namespace Lanelight.Play;

/// <summary>
/// An object of a plug-in class, known by its name. Its methods are called by name, or looked up once and then called
/// by a key, so that a tap's sound costs one direct call.
/// </summary>
public sealed class VaskAndroidJavaObject(string className, params object[] args) : IDisposable
{
    readonly Dictionary<int, Action<int>> methodIdCache = [];
    readonly object target =
        Activator.CreateInstance(System.Type.GetType($"{typeof(VaskAndroidJavaObject).Namespace}.{className}", true)!, args)!;

    public object? Call(string methodName, params object[] arguments) => Method(methodName).Invoke(target, arguments);

    /// <summary>Returns the key for <see cref="Call_Void"/>; -1 for a method that was loaded before.</summary>
    public int LoadMethod_Void_Int(string methodName)
    {
        var key = methodName.GetHashCode();
        if (methodIdCache.TryAdd(key, Method(methodName).CreateDelegate<Action<int>>(target)))
            return key;
        Log.Error("hash create error");
        return -1;
    }

    public void Call_Void(int methodHash, int param)
    {
        if (methodIdCache.TryGetValue(methodHash, out var method))
            method(param);
        else
            Log.Error("call_void error");
    }

    public void Dispose() => methodIdCache.Clear();

    System.Reflection.MethodInfo Method(string name) =>
        target.GetType().GetMethod(name) ?? throw new MissingMethodException(className, name);
}
