using System.Collections;
using Engine.Rendering.Renderers;

namespace Client.Worlds.Streaming;

/// <summary>
/// A box in a map. It has a group, the scenery whose middles lie in it, and a potentially visible set: the groups that are seen from inside it.
/// </summary>
/// <remarks>The group is chosen once, soon after the start, from what stands below the object "CullingObjects".</remarks>
public sealed class CullingArea_Auto : ScriptComponent
{
    private const string SceneryName = "CullingObjects";

    public List<CullingAreaSettings_Auto> areaList = [];

    /// <summary>The colour in which editors show the box.</summary>
    public Color gizmoColor;

    /// <summary>The group; none before it is chosen.</summary>
    public List<Renderer>? renderers { get; private set; }

    /// <summary>How many renderers there were to choose from.</summary>
    public int gatheredCount { get; private set; }

    public static bool BoundsHitSomeWhere(Bounds a, Bounds b) => a.Intersects(b);

    public override void OnStart() => CallLater(() => SetupVars(force: true), 0f);

    /// <summary>Chooses the group. Unless forced, a group stays while the number of renderers does.</summary>
    public void SetupVars(bool force)
    {
        if (GameObject.Find(SceneryName) is not { } scenery)
            return;
        Renderer[] found = scenery.GetComponentsInChildren<Renderer>();
        if (!force && renderers is not null && found.Length == gatheredCount)
            return;
        gatheredCount = found.Length;
        Bounds box = new(Transform.Position, Transform.LocalScale); // neither the rotation nor the parents' scale counts
        renderers = [.. found.Where(renderer => box.Contains(renderer.Bounds.Center))];
    }

    /// <summary>The size of the group; -1 before it is chosen.</summary>
    public int GetObjectCount() => renderers?.Count ?? -1;

    public IEnumerator GetShowRenderers(CullingResult result) => HandOver(result);

    public IEnumerator GetHideRenderers(CullingResult result) => HandOver(result);

    public IEnumerator DoShowRenderers() => Switch(true);

    public IEnumerator DoHideRenderers() => Switch(false);

    private IEnumerator HandOver(CullingResult result)
    {
        if (renderers is null)
            yield return null;
        result.SetValue(renderers);
    }

    private IEnumerator Switch(bool isShown)
    {
        if (renderers is null)
            yield return null;
        foreach (Renderer renderer in renderers ?? [])
            renderer.IfExists()?.Enabled = isShown;
    }
}
