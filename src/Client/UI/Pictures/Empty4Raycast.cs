using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>Shows nothing and catches pointers over its rectangle.</summary>
[ForScripts]
public class Empty4Raycast : MaskableGraphic
{
    public void EnableRayCast(bool enable) => RaycastTarget = enable;

    public override void PopulateMesh(UIMesh mesh) => mesh.Clear();
}
