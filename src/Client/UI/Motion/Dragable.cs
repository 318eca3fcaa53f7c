using Client.Lua;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Motion;

/// <summary>Lets an interface element be dragged, and tells the scripts about it.</summary>
[ForScripts]
public sealed class Dragable : ScriptComponent, IBeginDrag, IDrag, IEndDrag
{
    private Vector3 _grabOffset; // from the pointer to the element

    [Saved]
    private Graphic? _deafGraphic; // while it is dragged, so that what lies below can take it

    /// <summary>Gets the dragged object.</summary>
    [NotForScripts]
    public LuaFunctionRef? onBeginDragInLua { get; set => this.Hold(ref field, value); }

    /// <summary>Gets the dragged object.</summary>
    [NotForScripts]
    public LuaFunctionRef? onDragingInLua { get; set => this.Hold(ref field, value); }

    /// <summary>Gets the dragged object and the one under the pointer.</summary>
    [NotForScripts]
    public LuaFunctionRef? onDragEndInLua { get; set => this.Hold(ref field, value); }

    /// <remarks>Scripts leave a copy where something is taken from; that one isn't dragged.</remarks>
    public override void OnCreate() => LetGo();

    public void OnBeginDrag(PointerEventData data)
    {
        _grabOffset = TryFindPosition(data, out Vector3 position) ? Transform.Position - position : default;
        if (GetComponent<Graphic>() is { RaycastTarget: true } graphic)
        {
            _deafGraphic = graphic;
            graphic.RaycastTarget = false;
        }
        Follow(data);
        onBeginDragInLua?.Call(data.PointerDrag);
    }

    public void OnDrag(PointerEventData data)
    {
        Follow(data);
        onDragingInLua?.Call(data.PointerDrag);
    }

    public void OnEndDrag(PointerEventData data)
    {
        LetGo();
        Follow(data);
        onDragEndInLua?.Call(data.PointerDrag, data.PointerEnter);
    }

    public override void OnDisable() => LetGo();

    private void Follow(PointerEventData data)
    {
        if (TryFindPosition(data, out Vector3 position))
            Transform.Position = position + _grabOffset;
    }

    /// <summary>Where the pointer meets the plane of the element.</summary>
    private bool TryFindPosition(PointerEventData data, out Vector3 position)
    {
        position = default;
        Camera? camera = data.PressRaycast.Raycaster.Exists() ? data.PressCamera : GUIRoot.GetEUICamera();
        return Transform is RectTransform rect && rect.TryGetWorldPoint(data.Position, camera, out position);
    }

    private void LetGo()
    {
        _deafGraphic.IfExists()?.RaycastTarget = true;
        _deafGraphic = null;
    }
}
