using System.Globalization;
using System.Reflection;

namespace Engine.UI.Events;

/// <summary>A call of a component's method that a scene file binds to an event.</summary>
public sealed class BoundCall
{
    /// <summary>Whose method is called.</summary>
    public Component? Target;

    /// <summary>A public method with at most one parameter, or the name of a property to set.</summary>
    public string Method = "";

    /// <summary>Passed when the event brings no value that fits: text, a number or "true".</summary>
    public string Argument = "";

    /// <summary>The object or asset passed when the method takes one.</summary>
    public EngineObject? Reference;

    internal void Run(object? value)
    {
        if (!Target.Exists())
            return;
        try
        {
            if (FindMethod(value) is not { } method)
            {
                Log.Warning($"{Target.GetType().Name} has no public method \"{Method}\" that an event can call", Target);
                return;
            }
            ParameterInfo[] parameters = method.GetParameters();
            method.Invoke(Target, parameters.Length == 0 ? [] : [ArgumentFor(parameters[0].ParameterType, value)]);
        }
        catch (TargetInvocationException error)
        {
            Log.Exception(error.InnerException ?? error, Target);
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException or ArgumentException)
        {
            Log.Error($"\"{Argument}\" is no argument for {Target.GetType().Name}.{Method}: {error.Message}", Target);
        }
    }

    /// <summary>The method that takes the event's value, else the first that the saved argument may serve.</summary>
    private MethodInfo? FindMethod(object? value)
    {
        MethodInfo? found = null;
        foreach (MethodInfo method in Target!.GetType().GetMethods())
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
        if (typeof(EngineObject).IsAssignableFrom(type))
            return type.IsInstanceOfType(Reference) ? Reference : null;
        if (!type.IsValueType && type != typeof(string))
            return null;
        if (type.IsEnum)
            return Enum.Parse(type, Argument);
        return Argument.Length == 0 && type != typeof(string)
            ? Activator.CreateInstance(type)
            : Convert.ChangeType(Argument, type, CultureInfo.InvariantCulture);
    }
}
