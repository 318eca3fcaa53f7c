using System.Reflection;

namespace Engine.UI.Events;

/// <summary>A call that a scene file binds to an event.</summary>
[NotForScripts]
public sealed class BoundCall
{
    /// <summary>Whose method is called; for an object also those of its components.</summary>
    public EngineObject? Target;

    /// <summary>A public method with at most one parameter, or the name of a property to set.</summary>
    public string Method = "";

    /// <summary>Passed when the event brings no value that fits: text, a number or "true".</summary>
    public string Argument = "";

    internal void Run(object? value)
    {
        if (!Target.Exists())
            return;
        foreach (EngineObject owner in (ReadOnlySpan<EngineObject>)(Target is GameObject found ? [found, .. found.Components] : [Target]))
        {
            if (FindMethod(owner, value) is not { } method)
                continue;
            Call(owner, method, value);
            return;
        }
        Log.Warning($"there is no public method \"{Method}\" that an event can call", Target);
    }

    private void Call(EngineObject owner, MethodInfo method, object? value)
    {
        try
        {
            ParameterInfo[] parameters = method.GetParameters();
            method.Invoke(owner, parameters.Length == 0 ? [] : [ArgumentFor(parameters[0].ParameterType, value)]);
        }
        catch (TargetInvocationException error)
        {
            Log.Exception(error.InnerException ?? error, Target);
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException or ArgumentException)
        {
            Log.Error($"\"{Argument}\" is no argument for {owner.GetType().Name}.{Method}: {error.Message}", Target);
        }
    }

    /// <summary>The method that takes the event's value, else the first that the saved argument may serve.</summary>
    private MethodInfo? FindMethod(EngineObject owner, object? value)
    {
        MethodInfo? found = null;
        foreach (MethodInfo method in owner.GetType().GetMethods())
        {
            ParameterInfo[] parameters = method.GetParameters();
            if ((method.Name != Method && method.Name != "set_" + Method) || parameters.Length > 1)
                continue;
            if (parameters.Length == 1 && parameters[0].ParameterType.IsInstanceOfType(value))
                return method;
            found ??= method;
        }
        return found;
    }

    private object? ArgumentFor(Type type, object? value)
    {
        if (type.IsInstanceOfType(value))
            return value;
        if (!type.IsValueType && type != typeof(string))
            return null;
        if (type.IsEnum)
            return Enum.Parse(type, Argument);
        return Argument.Length == 0 && type != typeof(string)
            ? Activator.CreateInstance(type)
            : Convert.ChangeType(Argument, type);
    }
}
