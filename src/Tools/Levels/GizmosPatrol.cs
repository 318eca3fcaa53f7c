using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Tools.Levels;

/// <summary>Shows the way that somebody patrols.</summary>
public sealed class GizmosPatrol : LevelGizmo
{
    private const int OpenPath = 2, Loop = 3;

    public List<Vector3>? m_posList;
    public Color m_Color = new(1f, 0f, 0f, 1f);

    /// <summary>2: there and no further; 3: round and round. Others have no way to show.</summary>
    public int m_type = 1;

    public void SetType(int type) => m_type = type;

    /// <param name="points">Kept, not copied: what the caller changes later is seen.</param>
    public void SetPosList(List<Vector3>? points) => m_posList = points;

    protected override void Draw(Transform transform)
    {
        if (m_posList is not { Count: > 1 } || m_type is not (OpenPath or Loop))
            return;
        Gizmos.Color = new(1f, 0f, 0f, 1f);
        DrawPath(CollectionsMarshal.AsSpan(m_posList), isClosed: m_type == Loop);
    }
}
