using System.Buffers;
using System.Collections;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Scene.Saving;

namespace Engine.Assets;

/// <summary>Writes records, which are groups of fields, as JSON texts and reads them back.</summary>
/// <remarks>
/// Each saved field is a member with the field's name, inherited fields first. Vectors are objects with "x", "y", "z" and
/// "w", colours with "r", "g", "b" and "a", enumerations their numbers; a missing text is an empty one. References to
/// scene objects and assets are left out. Compact texts hold no spaces, which some readers rely on.
/// </remarks>
public static class RecordJson
{
    private static readonly string[] Axes = ["x", "y", "z", "w"];
    private static readonly string[] Channels = ["r", "g", "b", "a"];

    public static string Write(object record, bool isIndented = false)
    {
        ArrayBufferWriter<byte> text = new();
        using (Utf8JsonWriter writer = new(text, new() { Indented = isIndented, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            WriteRecord(writer, record);
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    /// <summary>Makes a record; fields that the text doesn't name keep their usual values.</summary>
    /// <exception cref="JsonException">The text is damaged.</exception>
    public static T Read<T>(string text) where T : class, new()
    {
        T record = new();
        Overwrite(record, text);
        return record;
    }

    /// <summary>Sets the fields that a text names, also those of records within the record; lists are replaced. Unknown names are ignored.</summary>
    /// <exception cref="JsonException">The text is damaged.</exception>
    public static void Overwrite(object record, string text)
    {
        using JsonDocument document = JsonDocument.Parse(text);
        Fill(record, document.RootElement);
    }

    private static void WriteRecord(Utf8JsonWriter writer, object record)
    {
        (record as IStoredForm)?.ToStoredForm();
        writer.WriteStartObject();
        foreach (SavedMember member in SavedType.Of(record.GetType()).Members)
        {
            if (IsReference(member.Type))
                continue;
            writer.WritePropertyName(member.Name);
            WriteValue(writer, member.Get(record), member.Type);
        }
        writer.WriteEndObject();
    }

    private static void WriteValue(Utf8JsonWriter writer, object? value, Type type)
    {
        switch (value)
        {
            case null when type == typeof(string):
                writer.WriteStringValue("");
                break;
            case null:
                writer.WriteNullValue();
                break;
            case string text:
                writer.WriteStringValue(text);
                break;
            case bool isSet:
                writer.WriteBooleanValue(isSet);
                break;
            case float number: // JSON has no word for infinity
                writer.WriteNumberValue(float.IsFinite(number) ? number : 0f);
                break;
            case double number:
                writer.WriteNumberValue(double.IsFinite(number) ? number : 0d);
                break;
            case Enum or IConvertible:
                writer.WriteNumberValue(Convert.ToDecimal(value));
                break;
            case IList list:
                writer.WriteStartArray();
                foreach (object? item in list)
                    WriteValue(writer, item, SavedValues.ElementOf(type)!);
                writer.WriteEndArray();
                break;
            default:
                if (NamesOf(type) is { } names)
                    WriteNumbers(writer, ToNumbers(value), names);
                else
                    WriteRecord(writer, value);
                break;
        }
    }

    private static void WriteNumbers(Utf8JsonWriter writer, Vector4 numbers, ReadOnlySpan<string> names)
    {
        writer.WriteStartObject();
        for (int i = 0; i < names.Length; i++)
            writer.WriteNumber(names[i], float.IsFinite(numbers[i]) ? numbers[i] : 0f);
        writer.WriteEndObject();
    }

    private static void Fill(object record, JsonElement values)
    {
        if (values.ValueKind != JsonValueKind.Object)
            throw new JsonException($"a {record.GetType().Name} is expected");
        SavedType type = SavedType.Of(record.GetType());
        foreach (JsonProperty property in values.EnumerateObject())
        {
            if (type.Find(property.Name) is not { } member || IsReference(member.Type))
                continue;
            try
            {
                member.Set(record, Read(property.Value, member.Type, member.Get(record)));
            }
            catch (Exception error) when (error is InvalidOperationException or FormatException or OverflowException)
            {
                throw new JsonException($"{member.Name}: a {member.Type.Name} is expected", error);
            }
        }
        (record as IStoredForm)?.FromStoredForm();
    }

    /// <param name="value">What the text says.</param>
    /// <param name="type">The class of the field.</param>
    /// <param name="current">What the field holds; a text may change a part of it.</param>
    private static object? Read(JsonElement value, Type type, object? current)
    {
        if (value.ValueKind == JsonValueKind.Null)
            return type.IsValueType ? current : null;
        if (SavedValues.ElementOf(type) is { } element)
        {
            object?[] items = [.. value.EnumerateArray().Select(item => Read(item, element, null))];
            IList list = (IList)Activator.CreateInstance(type, items.Length)!;
            for (int i = 0; i < items.Length; i++)
            {
                if (type.IsArray)
                    list[i] = items[i];
                else
                    list.Add(items[i]);
            }
            return list;
        }
        if (value.ValueKind != JsonValueKind.Object)
            return SceneValueReader.ReadPlain(value, type) ?? throw new FormatException("a record is an object");

        current ??= Activator.CreateInstance(type)!;
        if (NamesOf(type) is not { } names)
        {
            Fill(current, value);
            return current;
        }
        Vector4 numbers = ToNumbers(current);
        for (int i = 0; i < names.Length; i++)
        {
            if (value.TryGetProperty(names[i], out JsonElement number))
                numbers[i] = number.GetSingle();
        }
        return FromNumbers(numbers, type);
    }

    private static bool IsReference(Type type) => typeof(EngineObject).IsAssignableFrom(SavedValues.ElementOf(type) ?? type);

    /// <summary>The names of a value's numbers; none when it isn't made of numbers alone.</summary>
    private static string[]? NamesOf(Type type)
        => type == typeof(Vector2) ? Axes[..2]
            : type == typeof(Vector3) ? Axes[..3]
            : type == typeof(Vector4) || type == typeof(Quaternion) ? Axes
            : type == typeof(Color) ? Channels
            : null;

    private static Vector4 ToNumbers(object value) => value switch
    {
        Vector2 vector => new(vector, 0f, 0f),
        Vector3 vector => new(vector, 0f),
        Quaternion rotation => rotation.AsVector4(),
        Color color => color,
        _ => (Vector4)value,
    };

    private static object FromNumbers(Vector4 numbers, Type type)
        => type == typeof(Vector2) ? new Vector2(numbers.X, numbers.Y)
            : type == typeof(Vector3) ? numbers.AsVector3()
            : type == typeof(Quaternion) ? numbers.AsQuaternion()
            : type == typeof(Color) ? (Color)numbers
            : numbers;
}
