using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>A listener that takes drags, drops and the wheel too.</summary>
public sealed class EUIDragEventListenner : EUIEventListenner, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IDrop, IScroll, IUpdateSelected
{
    public void OnInitializePotentialDrag(PointerEventData data) => Send(onInitializePotentialDrag);

    public void OnBeginDrag(PointerEventData data) => Send(onBeginDrag, data);

    public void OnDrag(PointerEventData data) => Send(onDrag, data);

    public void OnEndDrag(PointerEventData data) => Send(onEndDrag, data);

    public void OnDrop(PointerEventData data) => Send(onDrop);

    public void OnScroll(PointerEventData data) => Send(onScroll);

    public void OnUpdateSelected(BaseEventData data) => Send(onUpdateSelected);
}
