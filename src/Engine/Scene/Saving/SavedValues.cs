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

    public static T? Copy<T>(T? value, CloneMap map) => value is null ? default : Copier<T>.Copy(value, map);

    private static T[] CopyArray<T>(T[] source, CloneMap map)
        => IsPlain(typeof(T)) ? (T[])source.Clone() : Array.ConvertAll(source, item => Copy(item, map)!);

    private static List<T> CopyList<T>(List<T> source, CloneMap map)
        => IsPlain(typeof(T)) ? [.. source] : source.ConvertAll(item => Copy(item, map)!);

    private static T CopyRecord<T>(T source, CloneMap map)
    {
        object copy = Activator.CreateInstance(source!.GetType())!;
        (source as IStoredForm)?.ToStoredForm();
        SavedType.Of(source.GetType()).Copy(source, copy, map);
        (copy as IStoredForm)?.FromStoredForm();
        return (T)copy;
    }

    private static T CopyReference<T>(T source, CloneMap map) where T : EngineObject => map.Find(source);

    private static AnimationCurve CopyCurve(AnimationCurve source, CloneMap map) => source.Copy();

    /// <summary>The way to copy one type, worked out once.</summary>
    private static class Copier<T>
    {
        public static readonly Func<T, CloneMap, T> Copy = Choose();

        private static Func<T, CloneMap, T> Choose()
        {
            Type type = typeof(T);
            if (IsPlain(type))
                return static (value, _) => value;
            if (type == typeof(AnimationCurve))
                return Bind(nameof(CopyCurve));
            if (typeof(EngineObject).IsAssignableFrom(type))
                return Bind(nameof(CopyReference), type);
            if (ElementOf(type) is { } element)
                return Bind(type.IsArray ? nameof(CopyArray) : nameof(CopyList), element);
            return Bind(nameof(CopyRecord), type);
        }

        private static Func<T, CloneMap, T> Bind(string method, params Type[] arguments)
        {
            MethodInfo definition = typeof(SavedValues).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!;
            return (arguments.Length == 0 ? definition : definition.MakeGenericMethod(arguments))
                .CreateDelegate<Func<T, CloneMap, T>>();
        }
    }
}
