using Engine.UI.Events;

namespace Client.UI.Motion;

/// <summary>Turns or moves an object as the pointer drags this one.</summary>
[ForScripts]
public sealed class DragGameObject : ScriptComponent, IDrag
{
    /// <summary>The component's own object when none is set.</summary>
    public Transform? Target;

    /// <summary>Whether drags up and down tip the target, a degree for each pixel.</summary>
    public bool DragRotationX;

    /// <summary>Whether drags to the sides turn it.</summary>
    public bool DragRotationY = true;

    /// <summary>Whether the target goes where the pointer is.</summary>
    public bool DragMove;

    public override void OnStart() => Target = Target.IfExists() ?? Transform;

    public void OnDrag(PointerEventData data)
    {
        if (!Target.Exists())
            return;
        if (DragRotationX || DragRotationY)
            Target.Rotate(new Vector3(DragRotationX ? -data.Delta.Y : 0f, DragRotationY ? -data.Delta.X : 0f, 0f));
        if (!DragMove)
            return;
        Vector3 pointer = new(data.Position, 0f);
        Vector3 position = data.PressCamera?.ScreenToWorldPoint(pointer) ?? pointer;
        position = Target.Parent?.InverseTransformPoint(position) ?? position;
        Target.LocalPosition = position with { Z = Target.LocalPosition.Z };
    }
}
