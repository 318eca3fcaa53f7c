using System.Text.Json;
using Engine.Scene.Saving;

namespace Engine.Assets;

/// <summary>A record that is an asset of its own, such as an atlas: saved fields, which may refer to other assets.</summary>
/// <remarks>
/// Its file ends in ".asset.json" and has "type", the name of a class made from this one, and the saved fields by name, as
/// components have them in templates.
/// </remarks>
public abstract class DataAsset : EngineObject
{
    /// <exception cref="InvalidDataException">The file is damaged; the message says where.</exception>
    internal static DataAsset Read(AssetContent content)
    {
        using JsonDocument document = JsonDocument.Parse(
            content.Bytes, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        try
        {
            Type type = SceneValueReader.ReadClass(document.RootElement, "the asset", out string classKey);
            if (!typeof(DataAsset).IsAssignableFrom(type))
                throw new SceneFileException("the asset", $"{type.Name} is no data asset");
            DataAsset asset = (DataAsset)Activator.CreateInstance(type)!;
            new SceneValueReader((_, _) => null, content.Find).Fill(asset, document.RootElement, type.Name, classKey);
            return asset;
        }
        catch (SceneFileException error)
        {
            throw new InvalidDataException(error.Message, error);
        }
    }
}
