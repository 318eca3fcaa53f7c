using Engine.Rendering;

namespace Tools.Levels;

/// <summary>Shows a box in a level.</summary>
public sealed class GizmosCube : LevelGizmo
{
    public int m_Id;
    public string m_MyName = "";
    public bool m_Enable = true;
    public Vector3 m_Size;
    public Color m_Color = new(0f, 1f, 0f, 1f);

    protected override void Draw(Transform transform)
    {
        Gizmos.Color = m_Color;
        Gizmos.DrawWireBox(transform.Position, m_Size);
    }
}
