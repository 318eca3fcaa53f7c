using Engine.Input;
using Engine.UI.Events;

namespace Client.UI.Motion;

/// <summary>Keeps its object under the pointer.</summary>
[ForScripts]
public sealed class DragImage : ScriptComponent
{
    /// <summary>Nothing to prepare; older scripts call it.</summary>
    public void Start() { }

    /// <remarks>Late: a drag begins in the middle of a frame, and the object shouldn't be seen elsewhere first.</remarks>
    public override void OnLateFrame() => Update();

    public void Update() => Transform.Position = GUIRoot.GetEUICamera().ScreenToWorldPoint(new(UserInput.MousePosition, 0f));

    /// <summary>Whether the pointer is over exactly this interface object, whatever else is there.</summary>
    public bool FindPointerOverUIObj(GameObject target)
        => EventSystem.Current?.RaycastAll(UserInput.MousePosition).Exists(hit => hit.GameObject == target) == true;
}
