namespace Client.Core;

/// <summary>Keeps callbacks alive that the native library may call at any later time.</summary>
public static class NativeGameDataBridge
{
    private static readonly List<Delegate> Callbacks = [];

    public static T KeepAlive<T>(T callback) where T : Delegate
    {
        lock (Callbacks)
            Callbacks.Add(callback);
        return callback;
    }
}
