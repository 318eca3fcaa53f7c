using Engine.Rendering.Renderers;

namespace Client.UI.Pictures;

/// <summary>Has a 3D object, with everything below it, cut off by a <see cref="RectMask3D"/>.</summary>
public sealed class RectMaskItem3D : ScriptComponent
{
    /// <summary>The mark of the mask's area.</summary>
    public int m_ID = 1;

    [Saved]
    private MaskItemType m_Type = MaskItemType.Always;

    public MaskItemType type
    {
        get => m_Type;
        set
        {
            if (!Fields.Change(ref m_Type, value))
                return;
            Apply();
        }
    }

    public override void OnCreate() => Apply();

    private void Apply()
    {
        foreach (Renderer renderer in GameObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            renderer.Material?.SetInt("_ID", m_ID);
            renderer.Material?.SetInt("_StencilComp", (int)m_Type);
        }
    }
}
