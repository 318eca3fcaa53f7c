namespace Engine.Rendering.Renderers;

/// <summary>Notes which things never move from now on: their shadows then cost next to nothing.</summary>
/// <remarks>Equal things are drawn with one call in any case, so there is nothing to gain from merging meshes.</remarks>
public static class StaticBatching
{
    /// <summary>Puts everything below an object together.</summary>
    public static void Combine(GameObject root) => Combine(root.GetComponentsInChildren<MeshRenderer>());

    /// <summary>Puts some objects together, without what lies below them.</summary>
    public static void Combine(GameObject[] objects, GameObject root)
        => Combine([.. objects.Where(item => item.Exists()).SelectMany(item => item.GetComponents<MeshRenderer>())]);

    private static void Combine(MeshRenderer[] renderers)
    {
        foreach (MeshRenderer renderer in renderers)
            renderer.IsPartOfStaticBatch = renderer.GameObject.IsStatic = true;
    }
}
