namespace Engine.UI.Layout;

/// <summary>One run of the layout over a rectangle and everything below it.</summary>
internal static class LayoutPass
{
    /// <summary>The topmost rectangle whose layout depends on this one; none when nothing lays it out.</summary>
    public static RectTransform? RootOf(RectTransform rect)
    {
        RectTransform root = rect;
        while (root.Parent is RectTransform parent && Has<LayoutGroup>(parent))
            root = parent;
        return root != rect || Has<ILayoutController>(rect) ? root : null;
    }

    public static void Run(RectTransform rect)
    {
        Measure(rect, element => element.CalculateLayoutInputHorizontal());
        Place(rect, controller => controller.SetLayoutHorizontal());
        Measure(rect, element => element.CalculateLayoutInputVertical());
        Place(rect, controller => controller.SetLayoutVertical());
    }

    private static bool Has<T>(RectTransform rect) where T : class
    {
        foreach (T _ in rect.GameObject.Enabled<T>())
            return true;
        return false;
    }

    /// <summary>Children first, since the needs of a group are those of its children.</summary>
    private static void Measure(RectTransform rect, Action<ILayoutElement> step)
    {
        if (!rect.IsActiveAndEnabled)
            return;
        // What isn't laid out by anybody here needs no measuring.
        if (Has<ILayoutController>(rect) || Has<ILayoutElement>(rect))
        {
            for (int i = 0; i < rect.ChildCount; i++)
            {
                if (rect.GetChild(i) is RectTransform child)
                    Measure(child, step);
            }
        }
        Call(rect, step);
    }

    /// <summary>Parents first, and on one object those that size it before those that lay out its children.</summary>
    private static void Place(RectTransform rect, Action<ILayoutController> step)
    {
        if (!rect.IsActiveAndEnabled || !Has<ILayoutController>(rect))
            return;
        Call(rect, step, controller => controller is not LayoutGroup);
        Call(rect, step, controller => controller is LayoutGroup);
        for (int i = 0; i < rect.ChildCount; i++)
        {
            if (rect.GetChild(i) is RectTransform child)
                Place(child, step);
        }
    }

    private static void Call<T>(RectTransform rect, Action<T> step, Func<T, bool>? choose = null) where T : class
    {
        foreach (T target in rect.GameObject.Enabled<T>())
        {
            if (choose?.Invoke(target) != false)
                Guard.Run(target, step);
        }
    }
}
