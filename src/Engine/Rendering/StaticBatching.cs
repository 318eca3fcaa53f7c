namespace Engine.Rendering;

/// <summary>Marks things that never move, so that drawing may treat them as one.</summary>
public static class StaticBatching
{
    /// <summary>Puts everything below an object together.</summary>
    public static void Combine(GameObject root) => Combine(root.GetComponentsInChildren<MeshRenderer>());

    /// <summary>Puts the renderers of some objects together.</summary>
    public static void Combine(GameObject[] objects, GameObject root)
        => Combine([.. objects.Where(item => item.Exists()).Select(item => item.GetComponent<MeshRenderer>()!).Where(found => found is not null)]);

    private static void Combine(MeshRenderer[] renderers)
    {
        foreach (MeshRenderer renderer in renderers)
            renderer.IsPartOfStaticBatch = true;
    }
}
