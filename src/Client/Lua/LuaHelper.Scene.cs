using Client.Core;
using Engine.Rendering.Renderers;

namespace Client.Lua;

/// <summary>Searches and switches over a part of the scene.</summary>
public static partial class LuaHelper
{
    /// <summary>
    /// Follows a path of names: each must be a direct child, but the last may lie anywhere below. "." and ".." work as
    /// in folders; an empty name in front or in between finds nothing.
    /// </summary>
    public static GameObject? FindChild(GameObject target, string path)
    {
        int separator = path.IndexOf('/');
        return separator switch
        {
            -1 => FindChildDirect(target, path, recursive: true),
            0 => null,
            _ => FindChildDirect(target, path[..separator], recursive: false) is { } next
                ? FindChild(next, path[(separator + 1)..])
                : null,
        };
    }

    /// <summary>Finds a child by its exact name; depth first when the search is recursive. "." and ".." are the object and its parent.</summary>
    public static GameObject? FindChildDirect(GameObject target, string? name, bool recursive) => name switch
    {
        "." => target,
        ".." => target.Transform.Parent?.GameObject,
        _ => CommonUtil.FindBelow(target, child => child == name, recursive),
    };

    public static GameObject? FindChildByPrefix(GameObject target, string prefix, bool recursive)
        => CommonUtil.FindBelow(target, child => child.StartsWith(prefix, StringComparison.Ordinal), recursive);

    /// <summary>Switches the renderers of the active objects below and including one. All come back, also those that were off before.</summary>
    public static void RenderHide(GameObject target, bool hide)
    {
        foreach (Renderer renderer in target.GetComponentsInChildren<Renderer>())
            renderer.Enabled = !hide;
    }

    public static void SetLayer(GameObject target, int layer, bool recursive)
    {
        foreach (Transform part in recursive ? target.GetComponentsInChildren<Transform>(includeInactive: true) : [target.Transform])
            part.GameObject.Layer = layer;
    }

    /// <summary>The first component of a class on the object or below it, inactive ones included.</summary>
    public static Component? GetComponentInChildren(GameObject target, Type type)
    {
        if (target.GetComponent(type) is { } own)
            return own;
        foreach (Transform child in target.Transform.Children)
        {
            if (child.Exists() && GetComponentInChildren(child.GameObject, type) is { } found)
                return found;
        }
        return null;
    }
}
