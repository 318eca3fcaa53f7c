/*
 * Builds a material from JSON text. Read finds the shader, makes the material and then goes
 * through the entries in the order of the file. It loads textures itself, since they need the
 * asset content, and hands other entries to TryApply, which also works on a material that exists
 * already. An entry unknown to both ends the reading with an exception.
 */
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
        // The shader is looked up before the loop, since no material can be made without one,
        // wherever its entry stands. The loop meets that entry again and sets the same shader once
        // more. The short name replaces the shader's name, which the constructor has put there.
        Material material = new(FindShader(root.GetProperty("shader"))) { Name = content.ShortName };
        foreach (JsonProperty entry in root.EnumerateObject())
        {
            if (entry.Name == "textures")
            {
                foreach (JsonProperty texture in entry.Value.EnumerateObject())
                    material.SetTexture(texture.Name, content.Load<Texture>(texture.Value.GetString()!));
            }
            else if (!TryApply(material, entry))
                throw new InvalidDataException($"a material has no entry \"{entry.Name}\"");
        }
        return material;
    }

    /// <summary>Takes over an entry that needs no other assets; false when a material has no such entry.</summary>
    public static bool TryApply(Material material, JsonProperty entry)
    {
        // Entries take effect as they are read: when one throws, what was applied before it stays
        // on the material.
        switch (entry.Name)
        {
            case "shader":
                material.Shader = FindShader(entry.Value);
                return true;
            // Names aren't checked against the shader. Tiling can be given here as well:
            // "_MainTex_Tiling" with [2, 2, 0.5, 0] repeats the texture twice each way and shifts
            // it by half its width.
            case "properties":
                foreach (JsonProperty property in entry.Value.EnumerateObject())
                    material.SetVector(property.Name, ReadValue(property));
                return true;
            // Only switches keywords on; those that the material has already stay on.
            case "keywords":
                foreach (JsonElement keyword in entry.Value.EnumerateArray())
                    material.EnableKeyword(keyword.GetString()!);
                return true;
            case "renderQueue":
                material.RenderQueue = entry.Value.GetInt32();
                return true;
            default:
                return false;
        }
    }

    private static Shader FindShader(JsonElement name)
        => Shader.Find(name.GetString() ?? "") ?? throw new InvalidDataException($"there is no shader \"{name}\"");

    private static Vector4 ReadValue(JsonProperty property)
    {
        switch (property.Value.ValueKind)
        {
            case JsonValueKind.Number:
                // Fills all four parts, as SetFloat does, so that GetFloat finds the number in X.
                return new(property.Value.GetSingle());
            case JsonValueKind.String when Color32.TryParse(property.Value.GetString(), out Color32 color):
                return (Color)color;
            // A fifth number would have no place in the vector, so longer lists go to the error
            // below. Parts that aren't given stay 0: [1, 2] becomes (1, 2, 0, 0).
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
