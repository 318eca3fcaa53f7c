using System.Text.Json;
using Engine.Assets;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

/// <summary>Reads materials from their text files.</summary>
/// <remarks>
/// A file has "shader" and, as needed, "textures" (paths by property), "properties" (numbers, lists of up to four
/// numbers or colours such as "#ff8800", by property), "keywords" and "renderQueue".
/// </remarks>
internal static class MaterialFile
{
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Material Read(AssetContent content)
    {
        using JsonDocument document = JsonDocument.Parse(
            content.Bytes, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        JsonElement root = document.RootElement;
        string shaderName = root.GetProperty("shader").GetString() ?? "";
        Material material = new(Shader.Find(shaderName) ?? throw new InvalidDataException($"there is no shader \"{shaderName}\""))
        {
            Name = content.ShortName,
        };
        foreach (JsonProperty entry in root.EnumerateObject())
        {
            switch (entry.Name)
            {
                case "shader":
                    break;
                case "textures":
                    foreach (JsonProperty texture in entry.Value.EnumerateObject())
                        material.SetTexture(texture.Name, content.Load<Texture>(texture.Value.GetString()!));
                    break;
                case "properties":
                    foreach (JsonProperty property in entry.Value.EnumerateObject())
                        material.SetVector(property.Name, ReadValue(property));
                    break;
                case "keywords":
                    foreach (JsonElement keyword in entry.Value.EnumerateArray())
                        material.EnableKeyword(keyword.GetString()!);
                    break;
                case "renderQueue":
                    material.RenderQueue = entry.Value.GetInt32();
                    break;
                default:
                    throw new InvalidDataException($"a material has no entry \"{entry.Name}\"");
            }
        }
        return material;
    }

    private static Vector4 ReadValue(JsonProperty property)
    {
        switch (property.Value.ValueKind)
        {
            case JsonValueKind.Number:
                return new(property.Value.GetSingle());
            case JsonValueKind.String when Color32.TryParse(property.Value.GetString(), out Color32 color):
                return (Color)color;
            case JsonValueKind.Array when property.Value.GetArrayLength() <= 4:
                Vector4 vector = default;
                int index = 0;
                foreach (JsonElement number in property.Value.EnumerateArray())
                    vector[index++] = number.GetSingle();
                return vector;
            default:
                throw new InvalidDataException($"\"{property.Name}\" is neither a number, a colour nor up to four numbers");
        }
    }
}
