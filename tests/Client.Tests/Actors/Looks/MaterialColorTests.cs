/*
 * Saves a colour palette through MaterialColorSetter, loads it back from its JSON file and checks
 * that it is unchanged, then checks that an object name leading out of the palette folder makes
 * SaveConfig throw.
 */
using Client.Actors.Looks;
using Engine.Assets;

namespace Client.Tests.Actors.Looks;

public sealed class MaterialColorTests : IDisposable
{
    private readonly ActorWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void PalettesAreKeptBesideNothingElse()
    {
        string name = $"model{Guid.NewGuid():N}", path = $"{AppPaths.Data}/arts/avatar/color_config/{name}.json";
        MaterialColorSetter setter = new GameObject(name).AddComponent<MaterialColorSetter>();
        setter.ColorData.Colors.Add(new(0.25f, 0.5f, 1f));
        try
        {
            setter.SaveConfig();
            // An empty palette takes the place of the saved one, so the colour compared below can
            // only have come from the file.
            setter.ColorData = new();
            setter.LoadConfig();
            Assert.Equal([new Color(0.25f, 0.5f, 1f)], setter.ColorData.Colors);
            setter.ChangeColor(5); // no such colour
        }
        finally
        {
            File.Delete(path);
        }
        setter.GameObject.Name = "../outside";
        Assert.Throws<InvalidOperationException>(setter.SaveConfig);
    }
}
