using System.Collections;
using System.Reflection;
using System.Text;
using Client.Skills.Units;
using Engine.Assets;

namespace Client.Skills.Acts;

/// <remarks>What only editors of acts ask for.</remarks>
public static partial class SkillActFactory
{
    public static void SaveText(string path, string text) => SafeFile.Write(path, Encoding.UTF8.GetBytes(text));

    public static void DeleteFile(string path) => File.Delete(path);

    /// <summary>Makes an event with the usual values of its kind.</summary>
    public static SkillPerformEvent? CreateDefaultEvent(PerformEventKind kind, SkillPreviewActorBuilder owner)
        => CreateData(kind, "{}") is { } data ? CreateEvent(data, owner) : null;

    /// <summary>Copies a record with all records and lists in it. The items of lists and what the engine owns stay shared; what can't be copied keeps its usual value.</summary>
    public static T DeepCopy<T>(T value) => (T)Copy(value, new(ReferenceEqualityComparer.Instance))!;

    private static object? Copy(object? source, Dictionary<object, object> copies)
    {
        if (source is null or string or ValueType or EngineObject or Delegate)
            return source;
        if (copies.TryGetValue(source, out object? known))
            return known;
        if (source is Array array)
            return copies[source] = array.Clone();
        object copy = copies[source] = Activator.CreateInstance(source.GetType())!;
        if (source is IList items)
        {
            foreach (object? item in items)
                ((IList)copy).Add(item);
            return copy;
        }
        for (Type? level = source.GetType(); level is not null; level = level.BaseType)
        {
            foreach (FieldInfo field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                CopyField(field, source, copy, copies);
        }
        return copy;
    }

    private static void CopyField(FieldInfo field, object source, object copy, Dictionary<object, object> copies)
    {
        try
        {
            field.SetValue(copy, Copy(field.GetValue(source), copies));
        }
        catch (Exception error) when (error is MemberAccessException or TargetInvocationException or NotSupportedException)
        {
            Log.Warning($"{field.Name} can't be copied: {error.Message}");
        }
    }
}
