namespace Engine.Rendering.Renderers;

/// <summary>Notes which things never move from now on: their shadows then cost next to nothing.</summary>
/// <remarks>Equal things are drawn with one call in any case, so there is nothing to gain from merging meshes.</remarks>
public static class StaticBatching
{
    /// <summary>Puts some objects together, without what lies below them.</summary>
    public static void Combine(IEnumerable<GameObject> objects)
    {
        foreach (MeshRenderer renderer in objects.SelectMany(item => item.GetComponents<MeshRenderer>()))
            renderer.IsPartOfStaticBatch = renderer.GameObject.IsStatic = true;
    }
}
