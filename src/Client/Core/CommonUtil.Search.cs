namespace Client.Core;

public static partial class CommonUtil
{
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
}
