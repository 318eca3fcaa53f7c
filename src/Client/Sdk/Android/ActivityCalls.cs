namespace Client.Sdk.Android;

/// <summary>Calls whose failure must not disturb the game: it costs a line in the log.</summary>
internal static class ActivityCalls
{
    /// <param name="activity">The activity.</param>
    /// <param name="method">The method's name.</param>
    /// <param name="arguments">A list of texts passes each of them as an argument of its own.</param>
    public static void CallActivity(this IJavaObject activity, string method, params object?[] arguments)
        => activity.CallActivity<object>(method, arguments);

    /// <returns>The method's answer; false or nothing when it failed.</returns>
    public static T? CallActivity<T>(this IJavaObject activity, string method, params object?[] arguments)
    {
        try
        {
            return activity.Call(method, arguments) is T answer ? answer : default;
        }
        catch (JavaException error)
        {
            Log.Error(error.Message);
            return default;
        }
    }

    /// <summary>Calls a method that has to answer, and lets its failure through.</summary>
    public static T Ask<T>(this IJavaObject activity, string method, params object?[] arguments)
        => activity.Call(method, arguments) is T answer ? answer : throw new JavaException($"{method} gave no {typeof(T).Name}");
}
