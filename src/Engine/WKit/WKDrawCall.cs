using Engine.Rendering;

namespace Engine.WKit;

/// <summary>What a panel draws in one go. Panels take them from a common store and give them back.</summary>
/// <remarks>Panels change their draw calls whenever a widget comes or goes, so used ones are kept instead of being made anew.</remarks>
[Requires(typeof(MeshFilter))]
[Requires(typeof(MeshRenderer))]
public sealed class WKDrawCall : ScriptComponent
{
    private static readonly List<WKDrawCall> Inactive = []; // main thread only

    /// <summary>A draw call with nothing in it yet, out of the store if it has one.</summary>
    public static WKDrawCall Take(string name)
    {
        while (Inactive.Count > 0)
        {
            WKDrawCall kept = Inactive[^1];
            Inactive.RemoveAt(Inactive.Count - 1);
            if (!kept.Exists())
                continue;
            kept.Name = name;
            kept.GameObject.SetActive(true);
            return kept;
        }
        return new GameObject(name) { SurvivesSceneLoads = true }.AddComponent<WKDrawCall>();
    }

    /// <summary>Puts this draw call back into the store.</summary>
    public void GiveBack()
    {
        if (!this.Exists() || Inactive.Contains(this))
            return;
        GetComponent<MeshFilter>()!.SharedMesh = null;
        GameObject.SetActive(false);
        Inactive.Add(this);
    }

    /// <summary>Destroys the stored draw calls but for some.</summary>
    public static void ReleaseInactive(int keep)
    {
        keep = Math.Max(keep, 0);
        for (int i = Inactive.Count - 1; i >= keep; i--)
        {
            if (Inactive[i].Exists())
                Inactive[i].GameObject.Destroy();
            Inactive.RemoveAt(i);
        }
    }
}
