using System.Text;
using System.Text.Json;
using Engine.Assets;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Actors.Looks;

/// <summary>Dyes a model in the colours of its palette, which lies in a file with the model's name.</summary>
[ForScripts]
public sealed class MaterialColorSetter : ScriptComponent
{
    private readonly List<Material> _materials = [];

    public MonsterColorData ColorData = new();

    public override void OnCreate()
        => _materials.AddRange(GetComponentsInChildren<SkinnedMeshRenderer>()
            .Where(skin => skin.SharedMaterial.Exists() && skin.SharedMaterial.HasProperty("_ColorR"))
            .Select(skin => skin.Material!));

    /// <summary>Takes a colour of the palette; one that it doesn't have changes nothing.</summary>
    public void ChangeColor(int index)
    {
        if (index < 0 || index >= ColorData.Colors.Count)
            return;
        foreach (Material material in _materials)
            material.SetColor("_ColorR", ColorData.Colors[index]);
    }

    public void SaveConfig() => SafeFile.Write(PalettePath(), Encoding.UTF8.GetBytes(RecordJson.Write(ColorData, isIndented: true)));

    /// <summary>Reads the palette. Without a sound file it stays as it is.</summary>
    public void LoadConfig()
    {
        string path = PalettePath();
        if (!File.Exists(path))
            return;
        try
        {
            ColorData = RecordJson.Read<MonsterColorData>(File.ReadAllText(path));
        }
        catch (JsonException error)
        {
            Log.Warning($"{path} is damaged: {error.Message}");
        }
    }

    /// <exception cref="InvalidOperationException">The model's name would lead out of the folder.</exception>
    private string PalettePath()
    {
        string folder = AppPaths.Data + "/arts/avatar/color_config", path = $"{folder}/{GameObject.Name}.json";
        return SafeFile.IsBelow(folder, path) ? path : throw new InvalidOperationException($"no file can have the name \"{GameObject.Name}\"");
    }
}
