using Engine;

namespace Client.Sdk.Android;

/// <summary>A Java object made of a table of methods and one of fields. Each call leaves a line in the log.</summary>
internal sealed class SimulatedObject(string name) : IJavaObject
{
    public Dictionary<string, Func<object?[], object?>> Methods { get; } = [];

    public Dictionary<string, object?> Fields { get; } = [];

    public object? this[string field]
    {
        get => Fields.TryGetValue(field, out object? value) ? value : throw new JavaException($"the simulated {name} has no field {field}");
        set => Fields[field] = value;
    }

    public object? Call(string method, params object?[] arguments)
    {
        if (!Methods.TryGetValue(method, out Func<object?[], object?>? run))
            throw new JavaException($"the simulated {name} has no method {method}");
        Log.Info($"[simulated] {name}.{method}");
        try
        {
            return run(arguments);
        }
        catch (Exception error)
        {
            throw new JavaException($"{name}.{method}: {error.Message}", error);
        }
    }
}
