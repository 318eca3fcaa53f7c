using Engine.Rendering;

namespace Tools.Levels;

/// <summary>Shows designers the marks below its object, and lets selections take the points that they were saved with.</summary>
public sealed class LevelStage : ScriptComponent
{
    public override void OnStart()
    {
        Gizmos.AreShown = true;
        RenderSettings.Fog = false; // everything is to be seen, however far
        foreach (SelectorGizmos selector in GetComponentsInChildren<SelectorGizmos>())
        {
            if (selector.vecs is { } points)
                selector.SetData(points);
        }
    }
}
