namespace Client.Sdk.Android;

/// <summary>A Java object made of a table of methods and one of fields. Each call leaves a line in the log.</summary>
internal sealed class SimulatedObject(string name) : IJavaObject
{
    private const int MostLoggedLetters = 500;

    public Dictionary<string, Func<object?[], object?>> Methods { get; } = [];

    public Dictionary<string, object?> Fields { get; } = [];

    /// <summary>Methods whose arguments no copy of the log may show.</summary>
    public HashSet<string> PrivateMethods { get; } = [];

    /// <summary>Whether unknown methods do nothing, as the application takes every event that a script makes up. Else they are errors.</summary>
    public bool TakesEverything { get; init; }

    public object? this[string field]
    {
        get => Fields.TryGetValue(field, out object? value) ? value : throw new JavaException($"the simulated {name} has no field {field}");
        set => Fields[field] = value;
    }

    public object? Call(string method, params object?[] arguments)
    {
        if (!Methods.TryGetValue(method, out Func<object?[], object?>? run) && !TakesEverything)
            throw new JavaException($"the simulated {name} has no method {method}");
        LogCall(method, arguments);
        try
        {
            return run?.Invoke(arguments);
        }
        catch (Exception error)
        {
            throw new JavaException($"{name}.{method}: {error.Message}", error);
        }
    }

    private void LogCall(string method, object?[] arguments)
    {
        SimulatedStore.Current.LastCall = $"{name}.{method}";
        string call = $"[simulated] {name}.{method}", given = $"({string.Join(", ", arguments)})";
        if (given.Length > MostLoggedLetters)
            given = given[..MostLoggedLetters] + "…";
        if (PrivateMethods.Contains(method))
            Log.Secret(LogKind.Log, call, given);
        else
            Log.Info(call + given);
    }
}
