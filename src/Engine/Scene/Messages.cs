using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Scene;

/// <summary>Calls public component methods by name: the way in for platform callbacks and for events set up in files.</summary>
public static class Messages
{
    private static readonly ConcurrentDictionary<(Type, string, bool), MethodInfo[]> Methods = new();

    /// <summary>Sends a text to a named object in the next frame. Callable from any thread; an unknown object is no error.</summary>
    public static void Post(string objectName, string method, string text)
        => World.OfThread?.PostedMessages.Add(() => GameObject.Find(objectName)?.SendMessage(method, text));

    internal static void Send(Component component, string method, object? argument)
    {
        foreach (MethodInfo candidate in Methods.GetOrAdd((component.GetType(), method, argument is not null), FindMethods))
        {
            if (Arguments(candidate.GetParameters(), argument) is not { } arguments)
                continue;
            try
            {
                object? result = candidate.Invoke(component, arguments);
                if (result is System.Collections.IEnumerator steps && component is ScriptComponent script)
                    script.StartRoutine(steps);
            }
            catch (TargetInvocationException error)
            {
                Log.Exception(error.InnerException ?? error, component);
            }
            return;
        }
    }

    /// <summary>The methods that a message may be meant for, the likeliest first; the engine's own calls are none.</summary>
    private static MethodInfo[] FindMethods((Type Type, string Name, bool HasValue) key)
        => [.. from method in key.Type.GetMethods()
               let parameters = method.GetParameters()
               where method.Name == key.Name && method.GetBaseDefinition().DeclaringType != typeof(Component)
                   && parameters.Count(parameter => !parameter.IsOptional) <= 1
               orderby key.HasValue && parameters.Length == 0, parameters.Length
               select method];

    /// <returns>None when the method can't take the argument.</returns>
    private static object?[]? Arguments(ParameterInfo[] parameters, object? argument)
    {
        object?[] arguments = Array.ConvertAll(parameters, static parameter => parameter.DefaultValue);
        if (parameters.Length == 0 || (argument is null && parameters[0].IsOptional))
            return arguments;
        Type wanted = parameters[0].ParameterType;
        arguments[0] = argument is double number && wanted == typeof(float) ? (float)number
            : argument is double whole && wanted == typeof(int) ? (int)whole
            : argument; // scripts have only one kind of number
        bool fits = argument is null ? !wanted.IsValueType : wanted.IsInstanceOfType(arguments[0]);
        return fits ? arguments : null;
    }
}
