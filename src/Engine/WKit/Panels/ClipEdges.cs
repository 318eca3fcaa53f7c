namespace Engine.WKit.Panels;

/// <summary>What a panel and those above it leave of its contents, in the panel's own space.</summary>
/// <param name="Rect">The part that is seen.</param>
/// <param name="Softness">How far the left, lower, right and upper edge fade; 0 for a sharp one.</param>
internal readonly record struct ClipEdges(Rect Rect, Vector4 Softness)
{
    public static readonly ClipEdges None = new(new(-1e9f, -1e9f, 2e9f, 2e9f), default);

    public static ClipEdges Of(WKPanel panel)
    {
        ClipEdges edges = None;
        Matrix4x4? worldToPanel = null;
        for (WKPanel? outer = panel; outer is not null; outer = outer.ParentPanel)
        {
            if (!outer.HasClipping)
                continue;
            Rect rect = outer.LocalRect;
            Vector2 softness = outer.Clipping == WKClipping.Soft ? outer.ClipSoftness : Vector2.Zero;
            if (outer != panel)
            {
                Matrix4x4 toPanel = outer.Transform.LocalToWorld * (worldToPanel ??= panel.Transform.WorldToLocal);
                rect = rect.Transform(toPanel);
                softness *= new Vector2(MathF.Abs(toPanel.M11), MathF.Abs(toPanel.M22));
            }
            edges = edges.Within(rect, softness);
        }
        return edges;
    }

    /// <summary>Cut off by another area; each edge is the inner one of both.</summary>
    private ClipEdges Within(Rect rect, Vector2 softness) => new(Rect.Intersect(rect), new(
        rect.XMin > Rect.XMin ? softness.X : Softness.X,
        rect.YMin > Rect.YMin ? softness.Y : Softness.Y,
        rect.XMax < Rect.XMax ? softness.X : Softness.Z,
        rect.YMax < Rect.YMax ? softness.Y : Softness.W));
}
