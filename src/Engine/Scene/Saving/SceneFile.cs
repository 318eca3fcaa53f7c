using System.Text.Json;
using Engine.Rendering.Materials;

namespace Engine.Scene.Saving;

/// <summary>Builds scenes and templates from their text files.</summary>
/// <remarks>
/// A template is one object; a scene has a list of them under "objects". An object has "name", and if they differ from
/// the usual "id", "active", "layer", "tag", "static", "position", "rotation" (Euler degrees), "scale", "components" and
/// "children". A component has "type", its class, and its saved members by name; where "class" names the class, "type" is
/// a member like others. A reference is "#" and the id of an object or component of the same file, or the path of an asset.
/// An object may start from a model or another template, its "base". "parts" then changes the objects below it, by path,
/// and "#id/path" refers to them ("#/path" begins at the top of the file). A component that the base has already takes the
/// members that the file names; others are added. "shader" puts another shader under the materials of an object and of
/// all below it, which keep their values.
/// </remarks>
internal sealed class SceneFile
{
    /// <summary>Two levels for each generation of children.</summary>
    private const int DeepestNesting = 512;

    private readonly Dictionary<string, EngineObject> _byId = [];
    private readonly HashSet<Component> _listed = []; // those that have an entry of their own
    private readonly List<Action> _fillings = []; // set the members once every object exists, so that references may point forwards
    private readonly List<(GameObject Top, Shader Shader)> _shaders = []; // from the top down: who says it nearer wins
    private readonly SceneValueReader _values;
    private GameObject? _top;

    private SceneFile(Func<string, Type, EngineObject?> loadAsset) => _values = new(FindReference, loadAsset);

    /// <summary>Finds out what the classes in a file are like, which takes longer than all else when they are new. Any thread may do it.</summary>
    public static void Prepare(ReadOnlySpan<byte> text)
    {
        Utf8JsonReader reader = new(text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, MaxDepth = DeepestNesting });
        try
        {
            while (reader.Read())
            {
                if (reader.TokenType != JsonTokenType.PropertyName || !reader.ValueTextEquals("type"u8) || !reader.Read()
                    || reader.TokenType != JsonTokenType.String || ComponentTypes.Find(reader.GetString()!) is not { } type)
                    continue;
                ComponentClass.Of(type);
                SavedType.Of(type);
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // Whoever reads the damaged file says so.
        }
    }

    /// <summary>Reads a whole file; nothing of it runs yet.</summary>
    /// <param name="text">The file's content in UTF-8.</param>
    /// <param name="path">Its name, for messages.</param>
    /// <param name="loadAsset">Finds an asset by path and class.</param>
    /// <exception cref="InvalidDataException">The file is damaged; the message says where.</exception>
    public static List<GameObject> Read(ReadOnlyMemory<byte> text, string path, Func<string, Type, EngineObject?> loadAsset)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(
                text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, MaxDepth = DeepestNesting });
            SceneFile file = new(loadAsset);
            JsonElement root = document.RootElement;
            List<GameObject> objects = root.ValueKind == JsonValueKind.Object && root.TryGetProperty("objects", out JsonElement list)
                ? [.. ItemsOf(list, "objects").Select((element, index) => file.ReadObject(element, ((FileLocation)"objects")[index]))]
                : [file.ReadObject(root, "the object")];
            foreach (Action fill in file._fillings)
                fill();
            foreach ((GameObject top, Shader shader) in file._shaders)
                top.UseShader(shader);
            return objects;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}, line {error.LineNumber + 1}: {error.Message}", error);
        }
        catch (Exception error) when (error is SceneFileException or InvalidOperationException)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }

    private GameObject ReadObject(JsonElement element, FileLocation location)
    {
        if (element.ValueKind != JsonValueKind.Object)
            throw new SceneFileException(location, "an object is expected");
        GameObject made = element.TryGetProperty("base", out JsonElement source)
            ? CopyBase(source, location.Entry("base"))
            : GameObject.CreateTemplate("", activeSelf: true);
        _top ??= made;
        location.Made = made;
        Fill(made, element, location);
        return made;
    }

    private GameObject CopyBase(JsonElement path, FileLocation location)
        => _values.Read<GameObject>(path, location)?.Build() ?? throw new SceneFileException(location, "there is no such model or template");

    private void Fill(GameObject made, JsonElement element, FileLocation location)
    {
        if (element.TryGetProperty("shader", out JsonElement name))
            _shaders.Add((made, Shader.Find(name.GetString() ?? "") ?? throw new SceneFileException(location.Entry("shader"), $"there is no shader \"{name}\"")));
        foreach (JsonProperty property in element.EnumerateObject())
        {
            string entry = property.Name; // each look at it makes a new text
            FileLocation at = location.Entry(entry);
            JsonElement value = property.Value;
            switch (entry)
            {
                case "name":
                    made.Name = _values.Read<string>(value, at) ?? "";
                    break;
                case "id":
                    AddId(_values.Read<string>(value, at), made, at);
                    break;
                case "active":
                    made.SetActive(_values.Read<bool>(value, at));
                    break;
                case "layer":
                    made.Layer = ReadLayer(value, at);
                    break;
                case "tag":
                    made.Tag = _values.Read<string>(value, at) ?? "";
                    break;
                case "static":
                    made.IsStatic = _values.Read<bool>(value, at);
                    break;
                case "components":
                    ReadComponents(value, made, at);
                    break;
                case "children":
                    int index = 0;
                    foreach (JsonElement child in ItemsOf(value, at))
                        made.Transform.AdoptBuilt(ReadObject(child, at[index++]).Transform);
                    break;
                case "parts":
                    foreach (JsonProperty part in value.EnumerateObject())
                    {
                        FileLocation partLocation = at.Entry(part.Name);
                        Transform found = made.Transform.Find(part.Name) ?? throw new SceneFileException(partLocation, "the base has no such part");
                        Fill(found.GameObject, part.Value, partLocation);
                    }
                    break;
                case "base" or "shader":
                    break; // were first
                case "position" or "rotation" or "scale":
                    break; // below: a component may replace the transform first
                default:
                    throw new SceneFileException(at, "an object has no such entry");
            }
        }
        if (element.TryGetProperty("position", out JsonElement position))
            made.Transform.LocalPosition = _values.Read<Vector3>(position, location.Entry("position"));
        if (element.TryGetProperty("rotation", out JsonElement rotation))
            made.Transform.LocalRotation = Rotations.FromEuler(_values.Read<Vector3>(rotation, location.Entry("rotation")));
        if (element.TryGetProperty("scale", out JsonElement scale))
            made.Transform.LocalScale = _values.Read<Vector3>(scale, location.Entry("scale"));
    }

    private void ReadComponents(JsonElement list, GameObject owner, FileLocation location)
    {
        int index = 0;
        foreach (JsonElement element in ItemsOf(list, location))
        {
            FileLocation at = location[index++];
            Type type = SceneValueReader.ReadClass(element, at, out string classKey);
            Component component;
            try
            {
                // A component before it may have brought it along already.
                component = owner.Components.Find(there => there.GetType() == type && !_listed.Contains(there)) ?? owner.AttachNew(type);
            }
            catch (ArgumentException error)
            {
                throw new SceneFileException(at, error.Message);
            }
            _listed.Add(component);
            bool isLabelled = IsLabelled(component, element, out JsonElement id);
            if (isLabelled)
                AddId(_values.Read<string>(id, at), component, at);
            _fillings.Add(() => _values.Fill(component, element, at, classKey, isLabelled ? "id" : ""));
        }
    }

    /// <summary>A text names a component for references, unless its class has a member by that name which can hold it.</summary>
    private static bool IsLabelled(Component component, JsonElement values, out JsonElement id)
        => values.TryGetProperty("id", out id) && id.ValueKind != JsonValueKind.Number
            && SavedType.Of(component.GetType()).Find("id") is null or { Type.IsPrimitive: true };

    private static JsonElement.ArrayEnumerator ItemsOf(JsonElement list, FileLocation location)
        => list.ValueKind == JsonValueKind.Array
            ? list.EnumerateArray()
            : throw new SceneFileException(location, "a list is expected");

    private int ReadLayer(JsonElement value, FileLocation location)
    {
        int layer = value.ValueKind == JsonValueKind.String
            ? Layers.FromName(value.GetString()!)
            : _values.Read<int>(value, location);
        return layer is >= 0 and < Layers.Count ? layer : throw new SceneFileException(location, "there is no such layer");
    }

    private void AddId(string? id, EngineObject target, FileLocation location)
    {
        if (string.IsNullOrEmpty(id) || !_byId.TryAdd(id, target))
            throw new SceneFileException(location, $"the id \"{id}\" is empty or used twice");
    }

    private EngineObject? FindReference(string id, Type type)
    {
        if (!_byId.TryGetValue(id, out EngineObject? target))
            target = FindBelow(id);
        if (type.IsInstanceOfType(target))
            return target;
        return target switch
        {
            GameObject owner => owner.GetComponent(type),
            Component component when type == typeof(GameObject) => component.GameObject,
            Component component => component.GameObject.GetComponent(type),
            _ => null,
        };
    }

    /// <summary>Finds "id/path", or "/path" from the top of the file.</summary>
    private GameObject? FindBelow(string reference)
    {
        int slash = reference.IndexOf('/');
        if (slash < 0)
            return null;
        EngineObject? start = slash == 0 ? _top : _byId.GetValueOrDefault(reference[..slash]);
        Transform? top = (start as GameObject)?.Transform ?? (start as Component)?.Transform;
        return top?.Find(reference.AsSpan(slash + 1))?.GameObject;
    }
}
