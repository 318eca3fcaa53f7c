namespace Client.Sdk.Android;

/// <summary>The application that hosts the game on an Android phone. Stores build their SDKs into it.</summary>
public interface IAndroidApp
{
    IJavaObject Activity { get; }

    /// <exception cref="JavaException">There is no such class.</exception>
    IJavaObject Create(string className);

    /// <exception cref="JavaException">There is no such class or field.</exception>
    object? ReadStatic(string className, string field);

    /// <exception cref="JavaException">There is no such class or method, or the method failed.</exception>
    object? CallStatic(string className, string method, params object?[] arguments);
}
