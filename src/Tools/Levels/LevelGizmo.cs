using Engine.Rendering;

namespace Tools.Levels;

/// <summary>What designers put on an object to see something of their level as lines.</summary>
public abstract class LevelGizmo : ScriptComponent
{
    /// <summary>Where it is drawn; by default at its own object.</summary>
    public Transform? m_Transform;

    public override void OnStart() => FindTransform();

    public override void OnDrawGizmos() => Draw(FindTransform());

    protected abstract void Draw(Transform transform);

    protected static void DrawPath(ReadOnlySpan<Vector3> points, bool isClosed)
    {
        for (int i = 1; i < points.Length; i++)
            Gizmos.DrawLine(points[i - 1], points[i]);
        if (isClosed && points.Length > 0)
            Gizmos.DrawLine(points[^1], points[0]);
    }

    private Transform FindTransform() => m_Transform.Exists() ? m_Transform : m_Transform = Transform;
}
