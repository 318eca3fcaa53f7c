using Client.Res.Parking;
using Client.UI.Controls;
using Engine.UI.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Which listeners the controls get, and what is heard from them.</summary>
public sealed partial class EUIMsgHandler
{
    private void BindScrollRect(ScrollRect view)
    {
        OtherEventListenner listener = view.GameObject.GetOrAddComponent<OtherEventListenner>();
        listener.scrollrectvalueChangeAction -= OnRectValueChanged;
        listener.scrollrectvalueChangeAction += OnRectValueChanged;
    }

    private void BindControl(Selectable control)
    {
        GameObject target = control.GameObject;
        EUIEventListenner listener = target.GetComponent<EUIEventListenner>() ?? AddListener(control);
        EUIMsgHandler? owner = listener.MsgHandler;
        if (owner != this)
        {
            owner?.UnbindControl(target);
            listener.MsgHandler = this;
            Unsubscribe(target);
            Subscribe(listener);
            Subscribe(target.GetOrAddComponent<OtherEventListenner>());
        }
        listener.CurSelectable = control;
    }

    private void BindTween(WKTweener tween)
    {
        OtherEventListenner listener = tween.GameObject.GetOrAddComponent<OtherEventListenner>();
        Unsubscribe(listener); // the object may be a control too, or have several tweens
        Subscribe(listener);
    }

    private void UnbindControl(GameObject control)
    {
        if (control.GetComponent<EUIEventListenner>() is not { } listener || listener.MsgHandler != this)
            return;
        Unsubscribe(control);
        _luaEventHandlers.Remove(control);
        listener.MsgHandler = null;
    }

    private static EUIEventListenner AddListener(Selectable control) => TakesDrags(control)
        ? control.GameObject.AddComponent<EUIDragEventListenner>()
        : control.GameObject.AddComponent<EUIEventListenner>();

    private static bool TakesDrags(Selectable control) => control switch
    {
        Scrollbar or InputField or Slider => true,
        Button => !IsScrolled(control), // else the view could not be dragged by its buttons
        ToggleExt toggle => toggle.useDrag,
        _ => false,
    };

    /// <remarks>The cells of long lists are made, and often touched, in a pool, before a view gets them.</remarks>
    private static bool IsScrolled(Selectable control)
        => control.GetComponentInParent<ScrollRect>() is not null || control.GetComponentInParent<PoolObject>() is not null;

    private void Subscribe(EUIEventListenner listener)
    {
        listener.onClick += OnClick;
        listener.onDown += OnDown;
        listener.onUp += OnUp;
        listener.onDownDetail += OnDownDetail;
        listener.onUpDetail += OnUpDetail;
        listener.onEnter += OnEnter;
        listener.onExit += OnExit;
        listener.onDrop += OnDrop;
        listener.onBeginDrag += OnBeginDrag;
        listener.onDrag += OnDrag;
        listener.onEndDrag += OnEndDrag;
        listener.onSelect += OnSelect;
        listener.onDeSelect += OnDeSelect;
        listener.onScroll += OnScroll;
        listener.onCancel += OnCancel;
        listener.onSubmit += OnSubmit;
        listener.onMove += OnMove;
        listener.onUpdateSelected += OnUpdateSelected;
        listener.onInitializePotentialDrag += OnInitializePotentialDrag;
    }

    private void Subscribe(OtherEventListenner listener)
    {
        listener.inputvalueChangeAction += OnStrValueChanged;
        listener.inputeditEndAction += OnEditEnd;
        listener.togglevalueChangeAction += OnBoolValueChanged;
        listener.slidervalueChangeAction += OnFloatValueChanged;
        listener.scrollbarvalueChangeAction += OnFloatValueChanged;
        listener.dropdownvalueChangeAction += OnIntValueChanged;
        listener.scrollrectvalueChangeAction += OnRectValueChanged;
        listener.OnPlayTweenHandle += OnPlayTweenFinish;
    }

    private void Unsubscribe(GameObject control)
    {
        if (control.GetComponent<EUIEventListenner>() is { } listener)
        {
            listener.onClick -= OnClick;
            listener.onDown -= OnDown;
            listener.onUp -= OnUp;
            listener.onDownDetail -= OnDownDetail;
            listener.onUpDetail -= OnUpDetail;
            listener.onEnter -= OnEnter;
            listener.onExit -= OnExit;
            listener.onDrop -= OnDrop;
            listener.onBeginDrag -= OnBeginDrag;
            listener.onDrag -= OnDrag;
            listener.onEndDrag -= OnEndDrag;
            listener.onSelect -= OnSelect;
            listener.onDeSelect -= OnDeSelect;
            listener.onScroll -= OnScroll;
            listener.onCancel -= OnCancel;
            listener.onSubmit -= OnSubmit;
            listener.onMove -= OnMove;
            listener.onUpdateSelected -= OnUpdateSelected;
            listener.onInitializePotentialDrag -= OnInitializePotentialDrag;
        }
        if (control.GetComponent<OtherEventListenner>() is { } values)
            Unsubscribe(values);
    }

    private void Unsubscribe(OtherEventListenner listener)
    {
        listener.inputvalueChangeAction -= OnStrValueChanged;
        listener.inputeditEndAction -= OnEditEnd;
        listener.togglevalueChangeAction -= OnBoolValueChanged;
        listener.slidervalueChangeAction -= OnFloatValueChanged;
        listener.scrollbarvalueChangeAction -= OnFloatValueChanged;
        listener.dropdownvalueChangeAction -= OnIntValueChanged;
        listener.scrollrectvalueChangeAction -= OnRectValueChanged;
        listener.OnPlayTweenHandle -= OnPlayTweenFinish;
    }
}
