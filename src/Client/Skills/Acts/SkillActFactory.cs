using System.Reflection;
using Client.Core.Files;
using Client.Res.Bundles;
using Client.Skills.Units;
using Engine.Animation;
using Engine.Assets;
using Engine.Audio;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.Skills.Acts;

/// <summary>Everything that acts are made of: their files, their events by kind, and the assets that they name.</summary>
/// <remarks>
/// Two classes in the folder "Events" have the name of a kind: one plays it, and the other, with "Data" behind its name, is what the
/// file says of one.
/// </remarks>
public static partial class SkillActFactory
{
    private const string BundleExtension = ".qvrext";

    /// <summary>Where assets are looked for that are named without a folder.</summary>
    private static readonly string[] AssetFolders = ["arts/skill", "arts/fx", "arts/avatar/prefab", "models/people", "sound"];

    private static readonly (Type Type, string[] Extensions)[] Extensions =
    [
        (typeof(GameObject), [".template", ".glb"]),
        (typeof(Material), [".material"]),
        (typeof(AnimationClip), [".clip"]),
        (typeof(AudioClip), [".wav", ".ogg", ".mp3"]),
        (typeof(Texture), [".png", ".jpg", ".tga"]),
    ];

    public static string ActFolder => AppPaths.Data + "/SkillConfig";

    /// <summary>The act that works now; the log names it when something is missing. Empty: none.</summary>
    internal static string CurrentAct { get => Running.Act; set => Running.Act = value; }

    private static State Running => World.Current.System<State>();

    /// <exception cref="InvalidDataException">The name would lead out of the folder.</exception>
    public static string GetActPath(string name)
    {
        string path = $"{ActFolder}/{name}.txt";
        return SafeFile.IsBelow(ActFolder, path) ? path : throw new InvalidDataException($"no act can have the name \"{name}\"");
    }

    /// <summary>Reads an act; none when it has no file.</summary>
    /// <exception cref="InvalidDataException">The file is damaged, or the name leads out of the folder.</exception>
    public static SkillActionJson? LoadAct(string name) => LoadActFile(GetActPath(name));

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static SkillActionJson? LoadActFile(string path)
        => File.Exists(path) && ReadText(path) is { Length: > 0 } text ? SkillActionJson.Parse(text, Path.GetFileNameWithoutExtension(path)) : null;

    /// <summary>Reads an act in the middle of a game: a damaged one costs a line in the log.</summary>
    public static SkillActionJson? TryLoadAct(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        try
        {
            return LoadAct(name);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning($"the act {name} can't be played: {error.Message}");
            return null;
        }
    }

    /// <summary>The whole text of a file; empty when it is missing.</summary>
    public static string ReadText(string path)
    {
        if (File.Exists(path))
            return File.ReadAllText(path);
        Log.Error("no file " + path);
        return "";
    }

    /// <summary>The name of an asset's simple variant, which needn't exist.</summary>
    public static string LeftName(string name) => name + "_l";

    /// <summary>Loads an asset by its name; a missing one is noted in the log once.</summary>
    /// <param name="name">With a slash it is a path; otherwise the folders are searched. The extension may be left out.</param>
    /// <param name="folders">None: the usual ones of acts.</param>
    /// <returns>The asset itself, which others share: copy it. None when there is none.</returns>
    public static T? LoadAsset<T>(string? name, params ReadOnlySpan<string> folders) where T : EngineObject
    {
        if (string.IsNullOrEmpty(name))
            return null;
        T? asset = FindAsset<T>(name, folders);
        if (asset is null && Running.Missing.Add((CurrentAct, name)))
            Log.Warning($"{(CurrentAct == "" ? "skills miss" : $"the act {CurrentAct} misses")} the {typeof(T).Name} \"{name}\"");
        return asset;
    }

    /// <summary>Like <see cref="LoadAsset"/>, for assets that needn't exist.</summary>
    public static T? FindAsset<T>(string name, params ReadOnlySpan<string> folders) where T : EngineObject
    {
        if (name.Contains('/'))
            return LoadFrom<T>(name);
        foreach (string folder in folders.IsEmpty ? AssetFolders : folders)
        {
            if (LoadFrom<T>($"{folder}/{name}") is { } asset)
                return asset;
        }
        return null;
    }

    /// <summary>Makes a record; fields that the text doesn't name keep their usual values.</summary>
    /// <returns>None for an unknown kind.</returns>
    /// <exception cref="System.Text.Json.JsonException">The text is damaged.</exception>
    public static SkillPerformEventData? CreateData(PerformEventKind kind, string json)
    {
        if (Create($"{kind}Data") is not SkillPerformEventData data)
            return null;
        RecordJson.Overwrite(data, json);
        return data;
    }

    /// <summary>Makes the event that plays a record; none for an unknown kind.</summary>
    public static SkillPerformEvent? CreateEvent(SkillPerformEventData data, SkillPreviewActorBuilder owner)
        => (SkillPerformEvent?)Create(data.Kind.ToString(), data, owner);

    /// <summary>A component of the object itself, or of the first active one below it, with a name.</summary>
    public static T? FindChildComponent<T>(GameObject root, string name) where T : Component
        => Array.Find(root.GetComponentsInChildren<T>(), candidate => candidate.Name == name);

    /// <summary>The items whose bits are set, of the first 31; all for -1, none for 0.</summary>
    public static T[]? SelectByMask<T>(T[]? items, int mask)
        => items is null || mask == 0 ? null
            : mask == -1 ? items
            : [.. items.Where((_, index) => index < 31 && (mask & (1 << index)) != 0)];

    private static T? LoadFrom<T>(string path) where T : EngineObject
    {
        path = ResourceCache.NormalizePath(path);
        string[] extensions = Array.Find(Extensions, kind => kind.Type.IsAssignableFrom(typeof(T))).Extensions ?? [];
        IEnumerable<string> files = path.EndsWith(BundleExtension, StringComparison.Ordinal)
            ? [path]
            : extensions.Append("").Select(extension => path + extension + BundleExtension);
        return files.Where(NativeFileReader.IsFileExist).Select(ResourceCache.LoadSyncAndUnloadBundle).OfType<T>().FirstOrDefault();
    }

    private static object? Create(string name, params object[] arguments)
        => typeof(SkillActFactory).Assembly.GetType($"{typeof(SkillActFactory).Namespace}.Events.{name}") is { } type
            ? Activator.CreateInstance(type, BindingFlags.DoNotWrapExceptions, null, arguments, null)
            : null;

    private sealed class State : WorldSystem
    {
        /// <summary>What the log has already said.</summary>
        public readonly HashSet<(string Act, string Asset)> Missing = [];

        public string Act = "";
    }
}
