using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Lets the scroll view around an object be dragged by it.</summary>
public sealed class GDragEventDispatcher : ScriptComponent, IBeginDrag, IDrag, IEndDrag
{
    private ScrollRect? _target;
    private PointerEventData? _drag; // the one in progress

    [Saved]
    private Image? _deafImage; // while it is dragged

    /// <remarks>The copy of something that is dragged isn't dragged.</remarks>
    public override void OnCreate() => LetGo();

    public override void OnStart() => _target = Transform.Parent?.GetComponentInParent<ScrollRect>();

    public void OnBeginDrag(PointerEventData data)
    {
        _drag = data;
        if (!_target.Exists())
            return;
        _target.OnBeginDrag(data);
        _deafImage = GetComponent<Image>();
        _deafImage?.RaycastTarget = false;
    }

    public void OnDrag(PointerEventData data) => _target.IfExists()?.OnDrag(data);

    public void OnEndDrag(PointerEventData data)
    {
        _drag = null;
        _target.IfExists()?.OnEndDrag(data);
        LetGo();
    }

    /// <remarks>An object that goes away in the middle of a drag hears nothing of its end.</remarks>
    public override void OnDisable()
    {
        if (_drag is { } drag)
            OnEndDrag(drag);
    }

    private void LetGo()
    {
        _deafImage.IfExists()?.RaycastTarget = true;
        _deafImage = null;
    }
}
