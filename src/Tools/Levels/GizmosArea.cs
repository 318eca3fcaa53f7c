using Engine.Rendering;

namespace Tools.Levels;

/// <summary>Shows an area of a level.</summary>
public sealed class GizmosArea : LevelGizmo
{
    private const float SmallestStep = 0.0001f;

    public int m_Id;
    public string m_MyName = "";
    public bool m_Enable = true;
    public AreaShape m_Shape = AreaShape.Box;

    /// <summary>Of the circle.</summary>
    public float m_Radius = 1f;

    /// <summary>The angle between two points of the circle, in radians.</summary>
    public float m_Theta = 0.1f;

    /// <summary>Of the box.</summary>
    public Vector3 m_Size;

    public Color m_Color = new(0f, 0f, 1f, 1f);

    public Vector3 GetPosition() => m_Transform.Exists() ? m_Transform.Position : Vector3.Zero;

    protected override void Draw(Transform transform)
    {
        Gizmos.Color = m_Color;
        if (m_Shape != AreaShape.Circle)
        {
            Gizmos.DrawWireBox(transform.Position, m_Size);
            return;
        }
        m_Theta = MathF.Max(m_Theta, SmallestStep);
        Gizmos.Matrix = transform.LocalToWorld;
        Vector3 first = At(0f), last = first;
        for (int i = 1; i * m_Theta < MathF.Tau; i++)
        {
            Vector3 next = At(i * m_Theta);
            Gizmos.DrawLine(last, next);
            last = next;
        }
        Gizmos.DrawLine(last, first);
    }

    private Vector3 At(float angle) => m_Radius * new Vector3(MathF.Cos(angle), 0f, MathF.Sin(angle));
}
