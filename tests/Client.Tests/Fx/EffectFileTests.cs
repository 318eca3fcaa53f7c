/*
 * Reads an effect template from JSON in memory, clones the object that comes out and checks that
 * the values of the file have reached the fields of its components. One frame then lets
 * ReflectionFx build its camera, whose texture shows that highQuality has arrived too.
 */
using System.Text;
using Client.Fx.Playing;
using Client.Fx.Reflections;
using Engine.Assets;
using Engine.Rendering;
using Engine.Rendering.Views;

namespace Client.Tests.Fx;

public sealed class EffectFileTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void FilesSetWhatScriptsCanSetToo()
    {
        // The ending of the name picks the reader, through AssetKinds.Of below. The function at
        // the end finds no other assets, as this file refers to none.
        AssetContent file = new("effects.template.json", Encoding.UTF8.GetBytes("""
            {
              "name": "fx",
              "components": [
                { "type": "FxCacheMan", "maxFxCount": 7, "maxUnusedFxCount": 6, "cacheReleaseTime": 5, "maxCacheCount": 4, "RenderHide": true },
                { "type": "Fx_Bonus", "mMissileNames": ["swan"], "mColorNames": ["dusk"] },
                { "type": "CanYing", "interval": 0.2, "duration": 1, "fadeTime": 3 },
                { "type": "Camera" },
                { "type": "ReflectionFx", "highQuality": true }
              ]
            }
            """), (_, _) => null);
        // The file names components by their type, so the types must be known before it is read.
        ComponentTypes.Add(typeof(FxCacheMan).Assembly);
        GameObject read = ((GameObject)AssetKinds.Of(file.Path)!.Read(file)!).Clone();
        FxCacheMan effects = read.GetComponent<FxCacheMan>()!;
        Assert.Equal((7, 6, 5, 4, true), (effects.maxFxCount, effects.maxUnusedFxCount, effects.cacheReleaseTime, effects.maxCacheCount, effects.RenderHide));
        Assert.Equal(["swan", "dusk"], (string[])[.. read.GetComponent<Fx_Bonus>()!.mMissileNames, .. read.GetComponent<Fx_Bonus>()!.mColorNames]);
        _world.RunFrame(0.02f);
        // High quality means three quarters of the screen's width; the tolerance of 1 allows for
        // rounding to whole pixels.
        Assert.Equal(0.75f * Graphics.Device.Width, GameObject.Find("fxReflectionfx")!.GetComponent<Camera>()!.TargetTexture!.Width, 1f);
    }
}
