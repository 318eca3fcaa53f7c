using Engine.Scene.Saving;

namespace Tools.Maps;

/// <summary>Marks a box in a test scene as an obstacle, and keeps its object at the size that it says.</summary>
[Unread("m_Transform", "m_Position")]
public sealed class ObstructCube : ScriptComponent
{
    public int m_Id;
    public string m_MyName = "";
    public int m_Enable = 1;
    public Vector3 m_Size;

    /// <summary>The middle of the bottom.</summary>
    public Vector3 m_Position { get; private set; }

    public override void OnDrawGizmos()
    {
        if (Transform.LocalScale != m_Size)
            Transform.LocalScale = m_Size;
        m_Position = Transform.Position - new Vector3(0f, m_Size.Y / 2f, 0f);
    }
}
