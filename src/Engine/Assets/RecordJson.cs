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
/// "w", colours with "r", "g", "b" and "a", rectangles with "x", "y", "width" and "height", boxes with "center" and "size",
/// curves lists of keys, enumerations their numbers; a missing text is an empty one. References to scene objects and
/// assets are left out. Compact texts hold no spaces, which some readers rely on.
/// </remarks>
public static class RecordJson
{
    private static readonly string[] KeyParts = ["time", "value", "inTangent", "outTangent"];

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

    /// <summary>Sets the fields that a text names, also those of records within the record; lists are replaced. Unknown names and null change nothing.</summary>
    /// <exception cref="JsonException">The text is damaged.</exception>
    public static void Overwrite(object record, string text)
    {
        using JsonDocument document = Parse(text);
        Fill(record, document.RootElement);
    }

    private static JsonDocument Parse(string text)
    {
        try
        {
            return JsonDocument.Parse(text);
        }
        catch (ArgumentException error)
        {
            throw new JsonException("half a surrogate pair", error);
        }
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
            case AnimationCurve curve:
                writer.WriteStartArray();
                foreach (CurveKey key in curve.Keys)
                    WriteNumbers(writer, new(key.Time, key.Value, key.InTangent, key.OutTangent), KeyParts);
                writer.WriteEndArray();
                break;
            case Bounds box:
                writer.WriteStartObject();
                writer.WritePropertyName("center");
                WriteValue(writer, box.Center, typeof(Vector3));
                writer.WritePropertyName("size");
                WriteValue(writer, box.Size, typeof(Vector3));
                writer.WriteEndObject();
                break;
            default:
                if (NumericType.Of(type) is { } numeric)
                    WriteNumbers(writer, numeric.ToNumbers(value), numeric.Parts);
                else
                    WriteRecord(writer, value);
                break;
        }
    }

    private static void WriteNumbers(Utf8JsonWriter writer, Vector4 numbers, string[] names)
    {
        writer.WriteStartObject();
        for (int i = 0; i < names.Length; i++)
        {
            writer.WritePropertyName(names[i]);
            if (float.IsInfinity(numbers[i]) && names == KeyParts) // a step of a curve; readers take what is too large for infinite
                writer.WriteRawValue(numbers[i] > 0f ? "1e99" : "-1e99");
            else
                writer.WriteNumberValue(float.IsFinite(numbers[i]) ? numbers[i] : 0f);
        }
        writer.WriteEndObject();
    }

    private static void Fill(object record, JsonElement values)
    {
        if (values.ValueKind != JsonValueKind.Object)
            throw new JsonException($"a {record.GetType().Name} is expected");
        SavedType type = SavedType.Of(record.GetType());
        foreach (JsonProperty property in values.EnumerateObject())
        {
            SavedMember? member = null;
            try
            {
                member = type.Find(property.Name);
                if (member is not null && !IsReference(member.Type))
                    member.Set(record, Read(property.Value, member.Type, member.Get(record)));
            }
            catch (Exception error) when (error is InvalidOperationException or FormatException or OverflowException or ArgumentException)
            {
                throw new JsonException(member is null ? "a name is damaged" : $"{member.Name}: a {member.Type.Name} is expected", error);
            }
        }
        (record as IStoredForm)?.FromStoredForm();
    }

    /// <param name="current">What the field holds; a text may change a part of it.</param>
    private static object? Read(JsonElement value, Type type, object? current)
    {
        if (value.ValueKind == JsonValueKind.Null)
            return current ?? (type.IsValueType ? Activator.CreateInstance(type) : null);
        if (type == typeof(AnimationCurve))
            return new AnimationCurve([.. value.EnumerateArray().Select(ReadKey)]);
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
        if (value.ValueKind != JsonValueKind.Object || type.IsPrimitive || type.IsEnum || type == typeof(string))
            return SceneValueReader.ReadPlain(value, type) ?? throw new FormatException("a record is an object");

        current ??= Activator.CreateInstance(type)!;
        if (current is Bounds box)
        {
            Vector3 Part(string name, Vector3 old) => value.TryGetProperty(name, out JsonElement part) ? (Vector3)Read(part, typeof(Vector3), old)! : old;
            return new Bounds(Part("center", box.Center), Part("size", box.Size));
        }
        if (NumericType.Of(type) is { } numeric)
            return numeric.FromNumbers(ReadNumbers(value, numeric.ToNumbers(current), numeric.Parts));
        Fill(current, value);
        return current;
    }

    private static CurveKey ReadKey(JsonElement value)
    {
        Vector4 key = ReadNumbers(value, default, KeyParts);
        return new(key.X, key.Y, key.Z, key.W);
    }

    private static Vector4 ReadNumbers(JsonElement value, Vector4 numbers, string[] names)
    {
        for (int i = 0; i < names.Length; i++)
        {
            if (value.TryGetProperty(names[i], out JsonElement number))
                numbers[i] = number.GetSingle();
        }
        return numbers;
    }

    private static bool IsReference(Type type) => typeof(EngineObject).IsAssignableFrom(SavedValues.ElementOf(type) ?? type);
}
