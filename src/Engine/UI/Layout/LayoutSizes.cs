namespace Engine.UI.Layout;

/// <summary>What room a rectangle needs, from everything on its object that has an opinion. Axis 0 is the width, 1 the height.</summary>
public static class LayoutSizes
{
    public static float Min(RectTransform rect, int axis)
        => Find(rect, axis == 0 ? element => element.MinWidth : element => element.MinHeight);

    /// <summary>Never less than the minimum.</summary>
    public static float Preferred(RectTransform rect, int axis) => MathF.Max(
        Min(rect, axis), Find(rect, axis == 0 ? element => element.PreferredWidth : element => element.PreferredHeight));

    public static float Flexible(RectTransform rect, int axis)
        => Find(rect, axis == 0 ? element => element.FlexibleWidth : element => element.FlexibleHeight);

    /// <summary>The value of the highest priority that has one, the largest where several do; else 0.</summary>
    private static float Find(RectTransform rect, Func<ILayoutElement, float> read)
    {
        float found = 0f;
        int highest = int.MinValue;
        foreach (ILayoutElement element in rect.GameObject.Enabled<ILayoutElement>())
        {
            int priority = element.LayoutPriority;
            float value = priority < highest ? -1f : read(element);
            if (value < 0f)
                continue;
            found = priority > highest ? value : MathF.Max(found, value);
            highest = priority;
        }
        return found;
    }
}
