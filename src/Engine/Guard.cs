namespace Engine;

/// <summary>Takes steps that may fail, such as callbacks, without the rest suffering: the failure is logged, and the caller goes on.</summary>
public static class Guard
{
    /// <param name="context">Whom it belongs to, for the log.</param>
    public static void Run(Action step, object? context = null)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Exception(error, context);
        }
    }

    /// <summary>The same for a step that the disk may refuse: that is a warning.</summary>
    /// <param name="problem">What goes wrong then, for the log.</param>
    /// <returns>Whether it is done.</returns>
    public static bool TryOnDisk(string problem, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{problem}: {error.Message}");
            return false;
        }
    }

    /// <summary>The same for a step that knows nothing but its target, so that it needn't be made anew for each.</summary>
    public static void Run<T>(T target, Action<T> step)
    {
        try
        {
            step(target);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
    }

    /// <inheritdoc cref="Run{T}(T, Action{T})"/>
    public static void Run<T, TArgument>(T target, TArgument argument, Action<T, TArgument> step)
    {
        try
        {
            step(target, argument);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
    }
}
