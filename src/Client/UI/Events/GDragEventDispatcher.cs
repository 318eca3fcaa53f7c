using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Lets the scroll view around an object be dragged by it.</summary>
public sealed class GDragEventDispatcher : ScriptComponent, IBeginDrag, IDrag, IEndDrag
{
    private ScrollRect? _target;
    private Image? _image;
    private PointerEventData? _drag; // the one in progress

    public override void OnStart()
    {
        _target = Transform.Parent?.GetComponentInParent<ScrollRect>();
        if (_target is not null)
            _image = GetComponent<Image>();
    }

    public void OnBeginDrag(PointerEventData data)
    {
        _drag = data;
        _target.IfExists()?.OnBeginDrag(data);
        LetPointersThrough(true);
    }

    public void OnDrag(PointerEventData data) => _target.IfExists()?.OnDrag(data);

    public void OnEndDrag(PointerEventData data)
    {
        _drag = null;
        _target.IfExists()?.OnEndDrag(data);
        LetPointersThrough(false);
    }

    /// <remarks>An object that goes away in the middle of a drag hears nothing of its end.</remarks>
    public override void OnDisable()
    {
        if (_drag is { } drag)
            OnEndDrag(drag);
    }

    private void LetPointersThrough(bool letThrough) => _image.IfExists()?.RaycastTarget = !letThrough;
}
