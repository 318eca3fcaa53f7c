using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine.Assets;

/// <summary>Small values that stay from one run to the next.</summary>
/// <remarks>A value is on the disk when its set call returns: it survives a crash in the next statement.</remarks>
[ForScripts]
public static class Preferences
{
    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    private static string _loadedFrom = "";
    private static JsonObject _values = [];

    private static string FilePath => Path.Combine(AppPaths.PersistentData, "preferences.json");

    private static JsonObject Values
    {
        get
        {
            if (_loadedFrom != FilePath)
            {
                _values = Read(FilePath);
                _loadedFrom = FilePath;
            }
            return _values;
        }
    }

    public static int GetInt(string key, int otherwise = 0) => Get(key, otherwise);

    public static string GetString(string key, string otherwise = "") => Get(key, otherwise);

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetString(string key, string value) => Set(key, value);

    /// <remarks>A value of another kind counts as missing.</remarks>
    private static T Get<T>(string key, T otherwise)
        => Values[key] is JsonValue value && value.TryGetValue(out T? found) ? found : otherwise;

    private static void Set(string key, JsonNode value)
    {
        Values[key] = value;
        try
        {
            SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(_values, Indented));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the preferences can't be saved: {error.Message}");
        }
    }

    private static JsonObject Read(string path)
    {
        try
        {
            return File.Exists(path) ? Parse(File.ReadAllBytes(path)) : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the preferences can't be read and start anew: {error.Message}");
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException)
        {
            Log.Warning($"the preferences are damaged and start anew; the old ones are now in {SafeFile.SetAside(path)}: {error.Message}");
        }
        return [];
    }

    /// <remarks>Texts are decoded only when somebody asks for them; asking here finds all damage at once.</remarks>
    private static JsonObject Parse(byte[] file)
    {
        JsonObject values = JsonNode.Parse(file, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject
            ?? throw new JsonException("there are no names");
        foreach ((_, JsonNode? value) in values)
        {
            if (value?.GetValueKind() == JsonValueKind.String)
                value.GetValue<string>();
        }
        return values;
    }
}
