using Client.Lua;
using Client.UI.Models;
using Engine.WKit.Widgets;

namespace Client.Script;

/// <summary>Searches in panels, their order, and the characters that they show.</summary>
public static partial class GameUtil
{
    /// <summary>Finds the object with a name that is nearest below another, or that one itself.</summary>
    [ScriptFunction]
    public static GameObject? FindChildBFS([ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject root, string name, bool ignoresCase)
        => FindNearest(root, name, ignoresCase, string.Equals);

    /// <summary>The same for the end of a name.</summary>
    [ScriptFunction]
    public static GameObject? FindChildBFSByPostfix([ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject root, string end, bool ignoresCase)
        => FindNearest(root, end, ignoresCase, static (name, end, comparison) => name.EndsWith(end, comparison));

    /// <summary>The highest depth of the toolkit's widgets on an object and below it, at least 0.</summary>
    [ScriptFunction]
    public static int? GetMaxWKitDepthRecursively(GameObject? target = null)
    {
        if (target is null)
            return null;
        int highest = 0;
        ForWidgets(target.Transform, widget => highest = Math.Max(highest, widget.Depth));
        return highest;
    }

    /// <summary>Moves all those widgets up by some depth.</summary>
    [ScriptFunction]
    public static void AddWKitDepthRecursively(GameObject? target = null, int? more = null)
    {
        if (target is null)
            return;
        int depth = more ?? throw LuaArgument.Wrong("AddWKitDepthRecursively: param 2 must be number");
        ForWidgets(target.Transform, widget => widget.Depth += depth);
    }

    [ScriptFunction]
    public static bool GetAllEUIModelCamStatus() => EUIModel.enable_all_model_cam;

    [ScriptFunction(IsLenient = true)]
    public static void SetAllEUIModelCamStatus(bool isOn) => EUIModel.enable_all_model_cam = isOn;

    /// <summary>Shows the characters of the topmost panel only; to be called when panels have changed their order.</summary>
    [ScriptFunction]
    public static void EUIModelLayerResort() => EUIModelLayerHelper.instance.RefreshModelVisibility();

    /// <summary>Samples a pixel.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetEUIModel2AntiAliasing(int samples) => EUIModel2.antiAliasing = samples;

    private static GameObject? FindNearest(GameObject root, string sought, bool ignoresCase, Func<string, string, StringComparison, bool> fits)
    {
        Queue<Transform> queue = new([root.Transform]);
        StringComparison comparison = ignoresCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        while (queue.TryDequeue(out Transform? next))
        {
            if (fits(next.Name, sought, comparison))
                return next.GameObject;
            foreach (Transform child in next.Children)
            {
                if (child.Exists())
                    queue.Enqueue(child);
            }
        }
        return null;
    }

    private static void ForWidgets(Transform top, Action<WKWidget> action)
    {
        if (top.GetComponent<WKWidget>() is { } widget)
            action(widget);
        foreach (Transform child in top.Children)
            ForWidgets(child, action);
    }
}
