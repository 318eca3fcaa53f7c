/*
 * Keeps fonts, sprites and clips by name for texts that ask for them when they begin. Fonts and
 * sprites come in by two ways: LoadFont and LoadSprite fetch a bundle and finish in a callback,
 * while AddFont and AddSprite take them from an object at hand. Both ways meet in the private
 * overloads, which draw the asset out of its carrier and store it through Add. Until a callback
 * has run, its name finds nothing.
 */
using Client.Res.Bundles;
using Client.UI.Pictures;
using Client.UI.Texts;
using Engine.Animation;
using Engine.Rendering.Textures;
using Engine.UI.Fonts;

namespace Client.UI.Hud;

/// <summary>The fonts and pictures that one kind of floating texts finds by name. A name is given once.</summary>
internal sealed class HudAssets
{
    private readonly Dictionary<string, Font> _fonts = [];
    private readonly Dictionary<string, Sprite> _sprites = [];

    /// <summary>Recorded movements.</summary>
    public Dictionary<string, AnimationClip> Clips { get; } = [];

    /// <summary>
    /// Null for no name, an unknown one, or a font that has been destroyed since.
    /// </summary>
    public Font? FindFont(string? name) => Find(_fonts, name);

    public Sprite? FindSprite(string? name) => Find(_sprites, name);

    public void LoadFont(string name, string path) => Load(path, asset =>
    {
        // A loaded object of the wrong kind goes on as a null carrier, so that the private AddFont
        // gives the warning, with the path.
        if (asset is null)
            Log.Warning($"Failed to load Font {name}");
        else
            AddFont(name, (asset as GameObject)?.GetComponent<CustomFont>(), path);
    });

    public void AddFont(string name, GameObject? carrier)
    {
        // A known name ends this before any component is sought. A carrier without the component
        // is passed over silently, unlike after a load.
        if (FindFont(name) is null && carrier.Exists() && carrier.GetComponent<CustomFont>() is { } font)
            AddFont(name, font, name);
    }

    public void LoadSprite(string name, string path) => Load(path, asset =>
    {
        if (asset is null)
            Log.Warning($"Failed to load Font {name}");
        else
            AddSprite(name, (asset as GameObject)?.GetComponent<SpriteAsset>());
    });

    public void AddSprite(string name, GameObject? carrier)
    {
        if (FindSprite(name) is null && carrier.Exists() && carrier.GetComponent<SpriteAsset>() is { } sprites)
            AddSprite(name, sprites);
    }

    /// <summary>Loads an asset that texts need later; none when it can't be loaded.</summary>
    internal static void Load(string path, Action<EngineObject?> callback)
        => ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO: false, createImmediate: false, callback);

    /// <summary>Adds an asset, unless one of that name is there already.</summary>
    internal static void Add<T>(Dictionary<string, T> assets, string name, T asset) where T : EngineObject
    {
        // Asks Find and not just for the key, so a destroyed asset gives way to a new one of its
        // name.
        if (Find(assets, name) is null)
            assets[name] = asset;
    }

    /// <param name="name">None finds nothing.</param>
    internal static T? Find<T>(Dictionary<string, T> assets, string? name) where T : EngineObject
        => name is not null && assets.TryGetValue(name, out T? asset) && asset.Exists() ? asset : null;

    private void AddFont(string name, CustomFont? carrier, string source)
    {
        // A missing carrier, an unset font and a destroyed one all end in the warning.
        if (carrier?.font is { } font && font.Exists())
            Add(_fonts, name, font);
        else
            Log.Warning($"The font asset {source} is not font asset");
    }

    private void AddSprite(string name, SpriteAsset? sprites)
    {
        // The name serves twice: it picks the sprite within the asset and becomes its key here, so
        // both must agree.
        if (sprites?.GetSpriteWithName(name) is { } sprite && sprite.Exists())
            Add(_sprites, name, sprite);
        else
            Log.Warning($"The sprite asset {name} not in Atlas");
    }
}
