using System.Collections;
using System.Reflection;
using Engine;

namespace Client.Skills.Acts;

/// <remarks>Small tools that several events use.</remarks>
public static partial class SkillActFactory
{
    /// <summary>A component of the object itself, or of the first active one below it, with a name.</summary>
    public static T? FindChildComponent<T>(GameObject root, string name) where T : Component
    {
        foreach (T candidate in root.GetComponentsInChildren<T>())
        {
            if (candidate.Name == name)
                return candidate;
        }
        return null;
    }

    /// <summary>The items whose bits are set, of the first 31; all for -1, none for 0.</summary>
    public static T[]? SelectByMask<T>(T[]? items, int mask)
        => items is null || mask == 0 ? null
            : mask == -1 ? items
            : [.. items.Where((_, index) => index < 31 && (mask & (1 << index)) != 0)];

    /// <summary>Copies a record with all records and lists in it. What the engine owns stays shared.</summary>
    public static T DeepCopy<T>(T value) => (T)Copy(value, new(ReferenceEqualityComparer.Instance))!;

    private static object? Copy(object? source, Dictionary<object, object> copies)
    {
        if (source is null or string or ValueType or EngineObject or Delegate)
            return source;
        if (copies.TryGetValue(source, out object? known))
            return known;
        Type type = source.GetType();
        object copy = source is Array array ? array.Clone() : Activator.CreateInstance(type)!;
        copies.Add(source, copy);
        if (source is Array)
            return copy;
        if (source is IList items)
        {
            foreach (object? item in items)
                ((IList)copy).Add(item);
            return copy;
        }
        for (Type? level = type; level is not null; level = level.BaseType)
        {
            foreach (FieldInfo field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                field.SetValue(copy, Copy(field.GetValue(source), copies));
        }
        return copy;
    }
}
