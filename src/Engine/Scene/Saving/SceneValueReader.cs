using System.Collections;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Engine.Scene.Saving;

/// <summary>Turns the values of scene files into those of saved members.</summary>
/// <remarks>
/// Vectors and rectangles are lists of numbers, rotations three Euler degrees or four components, colours "#rrggbbaa"
/// or a list, curves a list of [time, value, in tangent, out tangent], enumerations their names or numbers, bytes base64.
/// </remarks>
internal sealed class SceneValueReader(
    Func<string, Type, EngineObject?> findReference, Func<string, Type, EngineObject?> loadAsset)
{
    private static readonly CloneMap Nothing = new();

    private readonly Dictionary<(string Path, Type Type), EngineObject?> _assets = []; // a file names the same few again and again

    public T? Read<T>(JsonElement value, FileLocation location) => (T?)Read(value, typeof(T), location);

    /// <param name="location">Where that is, for messages.</param>
    /// <param name="present">What the member holds; a record keeps what the file leaves out.</param>
    public object? Read(JsonElement value, Type type, FileLocation location, object? present = null)
    {
        if (value.ValueKind == JsonValueKind.Null)
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        try
        {
            return ReadPlain(value, type) ?? ReadComposed(value, type, location, present);
        }
        catch (Exception error) when (error is InvalidOperationException or FormatException or ArgumentException or OverflowException)
        {
            throw new SceneFileException(location, $"a {type.Name} is expected ({error.Message})");
        }
    }

    /// <summary>Finds the class of a component or data asset.</summary>
    /// <param name="entry">Its entry in the file.</param>
    /// <param name="location">Where that is, for messages.</param>
    /// <param name="key">Which key names the class: "type", or "class" where "type" is a member.</param>
    public static Type ReadClass(JsonElement entry, FileLocation location, out string key)
    {
        key = "class"; // no member can have this name
        if (entry.ValueKind != JsonValueKind.Object || !(entry.TryGetProperty(key, out JsonElement name) || entry.TryGetProperty(key = "type", out name)))
            throw new SceneFileException(location, "a component with a \"type\" is expected");
        return ComponentTypes.Find(name.ToString()) ?? throw new SceneFileException(location, $"there is no component class \"{name}\"");
    }

    /// <summary>Sets the saved members that a file names.</summary>
    /// <param name="target">A component, a record or a data asset.</param>
    /// <param name="values">Its entry in the file.</param>
    /// <param name="location">Where that is, for messages.</param>
    /// <param name="others">What the entry has besides members.</param>
    public void Fill(object target, JsonElement values, FileLocation location, params ReadOnlySpan<string> others)
    {
        SavedType type = SavedType.Of(target.GetType());
        JsonElement[] entries = new JsonElement[type.Members.Count]; // limits before values, whatever the file's order
        foreach (JsonProperty property in values.EnumerateObject())
        {
            string name = property.Name; // each look at it makes a new text
            if (others.Contains(name) || type.IsUnread(name))
                continue;
            SavedMember member = type.Find(name)
                ?? throw new SceneFileException(location.Entry(name), $"{target.GetType().Name} has no such saved member");
            entries[member.Order] = property.Value;
        }
        foreach (SavedMember member in type.Members)
        {
            JsonElement value = entries[member.Order];
            if (value.ValueKind == JsonValueKind.Undefined)
                continue;
            if (value.ValueKind == JsonValueKind.Null && !member.Type.IsValueType && !member.IsNullable)
                continue; // "none" where there must be one: it keeps its own
            FileLocation at = location.Entry(member.Name);
            object? read = Read(value, member.Type, at, value.ValueKind == JsonValueKind.Object ? member.Get(target) : null);
            try
            {
                member.Set(target, read);
            }
            catch (TargetInvocationException refusal)
            {
                throw new SceneFileException(at, refusal.InnerException!.Message);
            }
        }
        (target as IStoredForm)?.FromStoredForm();
    }

    internal static object? ReadPlain(JsonElement value, Type type)
    {
        if (type == typeof(string))
            return value.GetString();
        if (type == typeof(byte[]) && value.ValueKind == JsonValueKind.String)
            return value.GetBytesFromBase64();
        if (type == typeof(float[])) // clips have thousands
        {
            float[] numbers = new float[value.GetArrayLength()];
            ReadNumbers(value, numbers);
            return numbers;
        }
        if (type.IsEnum)
            return EnumerationValues.Read(type, value.ValueKind == JsonValueKind.Number ? ReadWhole(value).ToString() : value.ToString());
        if (type == typeof(bool))
            return value.GetBoolean();
        if (type.IsPrimitive)
            return type == typeof(float) ? value.GetSingle()
                : type == typeof(double) ? value.GetDouble()
                : type == typeof(ulong) ? value.GetUInt64()
                : Convert.ChangeType(ReadWhole(value), type);
        if ((type == typeof(Color) || type == typeof(Color32)) && value.ValueKind == JsonValueKind.String)
        {
            if (!Color32.TryParse(value.GetString(), out Color32 color))
                throw new FormatException("no colour");
            return type == typeof(Color32) ? color : (Color)color;
        }
        return ReadNumbers(value, type);
    }

    /// <remarks>Some programs write each number with a point.</remarks>
    private static long ReadWhole(JsonElement value)
        => value.TryGetInt64(out long number) ? number
            : value.GetDecimal() is var exact && decimal.IsInteger(exact) ? (long)exact
            : throw new FormatException("no whole number");

    private static object? ReadNumbers(JsonElement value, Type type)
    {
        if (type == typeof(Color))
            return (Color)ReadColor(value);
        if (type == typeof(Color32))
            return (Color32)(Color)ReadColor(value);
        if (type == typeof(Quaternion) && value.GetArrayLength() == 3)
            return Rotations.FromEuler(Numbers(value, 3).AsVector3());
        if (NumericType.Of(type) is { } numeric)
            return numeric.FromNumbers(Numbers(value, numeric.Parts.Length));
        if (type == typeof(Bounds))
        {
            Span<float> sides = stackalloc float[6];
            ReadNumbers(value, sides);
            return new Bounds(new(sides[..3]), new(sides[3..]));
        }
        if (type == typeof(AnimationCurve))
            return new AnimationCurve([.. value.EnumerateArray().Select(ReadKey)]);
        return null;
    }

    private object? ReadComposed(JsonElement value, Type type, FileLocation location, object? present)
    {
        if (typeof(EngineObject).IsAssignableFrom(type))
            return ReadReference(value.GetString()!, type, location);
        if (SavedValues.ElementOf(type) is { } element)
            return ReadList(value, type, element, location);

        object record = SavedValues.Copy(present, Nothing) ?? Activator.CreateInstance(type)!;
        Fill(record, value, location);
        return record;
    }

    private IList ReadList(JsonElement value, Type type, Type element, FileLocation location)
    {
        IList list = type.IsArray ? Array.CreateInstance(element, value.GetArrayLength()) : (IList)Activator.CreateInstance(type)!;
        int index = 0;
        foreach (JsonElement item in value.EnumerateArray())
        {
            object? read = Read(item, element, location[index]);
            if (type.IsArray)
                list[index] = read;
            else
                list.Add(read);
            index++;
        }
        return list;
    }

    private EngineObject? ReadReference(string text, Type type, FileLocation location)
    {
        if (text.StartsWith('#'))
            return findReference(text[1..], type)
                ?? throw new SceneFileException(location, $"no {type.Name} has the id \"{text[1..]}\"");
        if (!_assets.TryGetValue((text, type), out EngineObject? asset))
        {
            _assets.Add((text, type), asset = loadAsset(text, type));
            if (asset is null) // one missing picture shouldn't cost the whole scene
                Log.Warning($"{location}: the asset \"{text}\" is missing or no {type.Name}");
        }
        return asset;
    }

    private static Vector4 ReadColor(JsonElement value)
        => value.GetArrayLength() == 3 ? Numbers(value, 3) with { W = 1f } : Numbers(value, 4);

    private static CurveKey ReadKey(JsonElement value)
    {
        if (value.GetArrayLength() == 2)
            return new(value[0].GetSingle(), value[1].GetSingle());
        Vector4 key = Numbers(value, 4);
        return new(key.X, key.Y, key.Z, key.W);
    }

    /// <summary>Up to four numbers; those that a value doesn't have are 0.</summary>
    private static Vector4 Numbers(JsonElement value, int count)
    {
        Vector4 numbers = default;
        ReadNumbers(value, MemoryMarshal.CreateSpan(ref numbers.X, count));
        return numbers;
    }

    private static void ReadNumbers(JsonElement value, Span<float> numbers)
    {
        if (value.GetArrayLength() != numbers.Length)
            throw new FormatException($"{numbers.Length} numbers");
        int index = 0;
        foreach (JsonElement number in value.EnumerateArray())
            numbers[index++] = number.GetSingle();
    }
}
