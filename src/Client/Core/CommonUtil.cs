using Engine.Rendering.Textures;

namespace Client.Core;

/// <summary>Small helpers for scene objects that many parts share. Main thread only.</summary>
public static class CommonUtil
{
    private const string HarmlessShaderError = "Unable to find shaders used for the terrain engine.";

    /// <summary>Subscribes to the log messages of the main thread.</summary>
    public static void AddLogCallback(LogHandler handler) => Log.Received += handler;

    public static void RemoveLogCallback(LogHandler handler) => Log.Received -= handler;

    /// <summary>Makes a warning of an error that means no harm; log handlers call it before they look at the kind.</summary>
    public static void FilterLogMessage(ref string message, ref string stackTrace, ref LogKind kind)
    {
        if (kind == LogKind.Error && message.StartsWith(HarmlessShaderError, StringComparison.Ordinal))
            kind = LogKind.Warning;
    }

    /// <summary>Puts everything static on an object and its active descendants together, so that it is drawn as one.</summary>
    public static void StaticBatching(GameObject root)
        => Engine.Rendering.Renderers.StaticBatching.Combine(
            root.GetComponentsInChildren<Transform>().Select(found => found.GameObject).Where(found => found.IsStatic));

    /// <summary>Makes a texture from a picture without transparency and the alpha of each pixel, rows from the bottom.</summary>
    /// <returns>None when one of them is missing or damaged, or their sizes differ.</returns>
    public static Texture2D? GenAlphaTexFromJPG(byte[]? image, byte[]? alpha)
    {
        if (image is null || alpha is null || Texture2D.FromImage(image, mipmaps: false) is not { } picture)
            return null;
        Color32[] pixels = picture.GetPixels();
        (int width, int height) = (picture.Width, picture.Height);
        picture.DestroyNow();
        if (pixels.Length != alpha.Length)
            return null;
        for (int i = 0; i < pixels.Length; i++)
            pixels[i].A = alpha[i];
        Texture2D texture = new(width, height);
        texture.SetPixels(pixels);
        texture.Apply();
        return texture;
    }

    /// <summary>The child at a name or a path such as "body/head"; none when missing.</summary>
    public static GameObject? FindChild(GameObject go, string name) => go.Transform.Find(name)?.GameObject;

    /// <summary>Follows names level by level; the object itself for no names.</summary>
    public static GameObject? FindChild(GameObject go, params ReadOnlySpan<string> names)
    {
        GameObject? found = go;
        foreach (string name in names)
        {
            found = FindChild(found, name);
            if (found is null)
                return null;
        }
        return found;
    }

    /// <summary>A component of the child at a name or path; none when either is missing.</summary>
    public static T? FindChild<T>(GameObject go, string name) where T : class => FindChild(go, name)?.GetComponent<T>();

    public static T? FindComponentByPath<T>(GameObject go, params ReadOnlySpan<string> names) where T : class
        => FindChild(go, names)?.GetComponent<T>();

    /// <summary>The object itself or the first one below it with a name, depth first.</summary>
    public static GameObject? FindDeepChild(GameObject go, string name)
        => go.Name == name ? go : FindBelow(go, child => child == name, recursive: true);

    /// <summary>The first child whose name fits; depth first when the search is recursive. Destroyed ones don't count any more.</summary>
    public static GameObject? FindBelow(GameObject go, Func<string, bool> fits, bool recursive)
    {
        foreach (Transform child in go.Transform.Children)
        {
            if (!child.Exists())
                continue;
            if (fits(child.Name))
                return child.GameObject;
            if (recursive && FindBelow(child.GameObject, fits, recursive) is { } found)
                return found;
        }
        return null;
    }

    public static T? FindDeepComponent<T>(GameObject go, string name) where T : class
        => FindDeepChild(go, name)?.GetComponent<T>();

    /// <summary>The nearest child at a name or path: the direct ones first, then below each of them in turn.</summary>
    public static Transform? FindDeep(Transform transform, string name)
    {
        if (transform.Find(name) is { } direct)
            return direct;
        foreach (Transform child in transform.Children)
        {
            if (child.Exists() && FindDeep(child, name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Like <see cref="FindChild(GameObject, string)"/> for a child that must be there.</summary>
    /// <exception cref="InvalidOperationException">It isn't.</exception>
    public static void GetChild(GameObject go, out GameObject child, string name)
        => child = FindChild(go, name)
            ?? throw new InvalidOperationException($"Child with name {name} not found in {go}");

    /// <exception cref="InvalidOperationException">A level is missing.</exception>
    public static void GetChild(GameObject go, out GameObject child, params ReadOnlySpan<string> names)
        => child = FindChild(go, names) ?? throw new InvalidOperationException($"Child not found in {go}");

    /// <exception cref="InvalidOperationException">The child or its component is missing.</exception>
    public static void GetChildComponent<T>(GameObject go, out T component, string name) where T : class
        => component = FindComponentByPath<T>(go, name)
            ?? throw new InvalidOperationException(
                $"Component with child name {name} and type {typeof(T).Name} not found in {go}");

    /// <exception cref="InvalidOperationException">A level or the component is missing.</exception>
    public static void GetChildComponent<T>(GameObject go, out T component, params ReadOnlySpan<string> names) where T : class
        => component = FindComponentByPath<T>(go, names)
            ?? throw new InvalidOperationException(
                $"Component with type {typeof(T).Name} (last child name: {(names.IsEmpty ? "" : names[^1])}) not found in {go}");

    /// <summary>How many direct children are switched on themselves.</summary>
    public static int CountActiveChildren(Transform transform)
    {
        int count = 0;
        foreach (Transform child in transform.Children)
            count += child.GameObject.ActiveSelf ? 1 : 0;
        return count;
    }

    public static bool Color32Equals(Color32 color, byte r, byte g, byte b, byte a) => color == new Color32(r, g, b, a);

    public static byte GetAlpha(Color32 color) => color.A;

    /// <summary>Reads 0xAARRGGBB.</summary>
    public static Color32 ArgbToColor32(int argb) => new((byte)(argb >> 16), (byte)(argb >> 8), (byte)argb, (byte)(argb >> 24));

    /// <summary>Six hexadecimal digits: red, green, blue.</summary>
    public static string ColorToHex(Color32 color) => $"{color.R:x2}{color.G:x2}{color.B:x2}";

    /// <summary>The length of an offset on the ground, whatever it climbs.</summary>
    public static float HorizontalLength(Vector3 offset) => new Vector2(offset.X, offset.Z).Length();
}
