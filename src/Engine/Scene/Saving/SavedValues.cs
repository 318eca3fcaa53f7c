using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Scene.Saving;

/// <summary>Which values files and clones can hold, and how a clone gets its own copy of each.</summary>
/// <remarks>
/// Plain values are taken over as they are; lists, arrays and records (classes of fields) are copied; references into
/// the cloned tree point to the clone, all others (assets, other scene objects) stay.
/// </remarks>
internal static class SavedValues
{
    private static readonly ConcurrentDictionary<Type, bool> PlainTypes = new();

    public static bool IsSupported(Type type)
        => IsPlain(type) || typeof(EngineObject).IsAssignableFrom(type) || type == typeof(AnimationCurve)
            || (ElementOf(type) is { } element ? IsSupported(element) : IsRecord(type));

    /// <summary>Whether assigning a value is all there is to copying it.</summary>
    public static bool IsPlain(Type type) => PlainTypes.GetOrAdd(type, static type
        => type.IsPrimitive || type.IsEnum || type == typeof(string)
            || (type.IsValueType && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                .All(field => field.FieldType != type && IsPlain(field.FieldType))));

    /// <summary>The element type of an array or list; none for other types.</summary>
    public static Type? ElementOf(Type type)
        => type.IsSZArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
            : null;

    /// <summary>Whether a type is a group of fields of our own, such as a curve setting or a list entry.</summary>
    public static bool IsRecord(Type type)
        => !typeof(EngineObject).IsAssignableFrom(type) && !typeof(Delegate).IsAssignableFrom(type)
            && !type.IsInterface && !type.IsAbstract && !type.IsGenericTypeDefinition
            && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true
            && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) is not null);

    /// <summary>A copy that shares nothing with its source but what both refer to.</summary>
    public static object? Copy(object? value, CloneMap map) => value switch
    {
        null or string => value,
        EngineObject target => map.Find(target),
        AnimationCurve curve => curve.Copy(),
        IList list => CopyList(list, map),
        _ => IsPlain(value.GetType()) ? value : CopyRecord(value, map),
    };

    private static IList CopyList(IList source, CloneMap map)
    {
        Type type = source.GetType();
        IList copy = source is Array array ? (Array)array.Clone() : (IList)Activator.CreateInstance(type, source)!;
        if (IsPlain(ElementOf(type)!))
            return copy;
        for (int i = 0; i < copy.Count; i++)
            copy[i] = Copy(copy[i], map);
        return copy;
    }

    private static object CopyRecord(object source, CloneMap map)
    {
        object copy = Activator.CreateInstance(source.GetType())!;
        (source as IStoredForm)?.ToStoredForm();
        SavedType.Of(source.GetType()).Copy(source, copy, map);
        (copy as IStoredForm)?.FromStoredForm();
        return copy;
    }
}
