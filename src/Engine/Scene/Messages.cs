using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Scene;

/// <summary>Calls public component methods by name: the way in for platform callbacks and for events set up in files.</summary>
public static class Messages
{
    private static readonly ConcurrentDictionary<(Type, string), MethodInfo[]> Methods = new();

    /// <summary>Sends a text to a named object in the next frame. Callable from any thread; an unknown object is no error.</summary>
    public static void Post(string objectName, string method, string text)
        => World.OfThread?.PostedMessages.Add(() => GameObject.Find(objectName)?.SendMessage(method, text));

    internal static void Send(Component component, string method, object? argument)
    {
        foreach (MethodInfo candidate in Methods.GetOrAdd((component.GetType(), method), FindMethods))
        {
            if (Arguments(candidate, argument) is not { } arguments)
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

    private static MethodInfo[] FindMethods((Type Type, string Name) key)
        => [.. key.Type.GetMethods().Where(method => method.Name == key.Name && method.GetParameters().Length <= 1)
            .OrderByDescending(method => method.GetParameters().Length)];

    /// <returns>None when the method can't take the argument.</returns>
    private static object?[]? Arguments(MethodInfo method, object? argument)
    {
        ParameterInfo[] parameters = method.GetParameters();
        if (parameters.Length == 0)
            return [];
        Type wanted = parameters[0].ParameterType;
        bool fits = argument is null ? !wanted.IsValueType : wanted.IsInstanceOfType(argument);
        return fits ? [argument] : null;
    }
}
