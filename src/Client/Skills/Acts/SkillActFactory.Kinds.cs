using System.Reflection;
using Client.Skills.Units;
using Engine.Assets;

namespace Client.Skills.Acts;

/// <remarks>
/// Two classes in the folder "Events" have the name of a kind: one plays it, and the other, with "Data" behind its name, is what the
/// file says of one.
/// </remarks>
public static partial class SkillActFactory
{
    /// <summary>Makes a record; fields that the text doesn't name keep their usual values.</summary>
    /// <returns>None for an unknown kind.</returns>
    /// <exception cref="System.Text.Json.JsonException">The text is damaged.</exception>
    public static SkillPerformEventData? CreateData(PerformEventKind kind, string json)
    {
        if (Create($"{kind}Data") is not SkillPerformEventData data)
            return null;
        RecordJson.Overwrite(data, json);
        return data;
    }

    /// <summary>Makes the event that plays a record; none for an unknown kind.</summary>
    public static SkillPerformEvent? CreateEvent(SkillPerformEventData data, SkillPreviewActorBuilder owner)
        => (SkillPerformEvent?)Create(data.Kind.ToString(), data, owner);

    private static object? Create(string name, params object[] arguments)
        => typeof(SkillActFactory).Assembly.GetType($"{typeof(SkillActFactory).Namespace}.Events.{name}") is { } type
            ? Activator.CreateInstance(type, BindingFlags.DoNotWrapExceptions, null, arguments, null)
            : null;
}
