/*
 * Checks how pointers, touches and keys become events for the handlers on UI objects, and which
 * object they reach. The panel feeds in the input and runs the frames. Recorders attached by
 * Listen write what they receive into one shared list, so comparing that list checks the receivers
 * and their order at once. Tests that ask just what lies under a point use Hit, which needs no
 * recorder.
 */
using Engine.Input;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Engine.Tests.UI;

public sealed class EventSystemTests : IDisposable
{
    private static readonly Vector2 Middle = new(640f, 360f);

    private readonly Panel _panel = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void EventReachesAllHandlersOfItsTargetAndNobodyElse()
    {
        // The front image is added later and so covers the back one, which must hear nothing.
        Image back = _panel.Add<Image>(Middle, new(400f)), front = _panel.Add<Image>(Middle, new(100f));
        Listen<ClickRecorder>(back, "back");
        Listen<ClickRecorder>(front, "one");
        Listen<ClickRecorder>(front, "two");
        Listen<ClickRecorder>(front, "off").Enabled = false;
        _panel.Click(Middle);
        // Each event reaches both enabled recorders before the next event starts, in the order in
        // which they were added. The disabled one is left out.
        Assert.Equal(["down one", "down two", "up one", "up two", "click one", "click two"], _calls);
    }

    [Fact]
    public void DragsGoToTheNearestHandlerAboveAndCancelTheClick()
    {
        Image view = _panel.Add<Image>(Middle, new(400f)), button = _panel.Add<Image>(Middle, new(100f), view.Transform);
        Listen<DragRecorder>(view, "view");
        Listen<ClickRecorder>(button, "button");
        _panel.Press(Middle);
        // A move of 5 is too short to count as a drag, while the 15 below is enough. Until then
        // the view knows just of a potential drag.
        _panel.MoveTo(Middle + new Vector2(5f, 0f));
        Assert.Equal(["down button", "potential view"], _calls);
        _panel.MoveTo(Middle + new Vector2(15f, 0f));
        _panel.Release();
        // The button gets its up as the drag begins, before the release, and no click follows. The
        // drop also goes to the view, because the pointer still lies over its child.
        Assert.Equal(["down button", "potential view", "begin view", "up button", "drag view", "drop view", "end view"], _calls);
    }

    [Fact]
    public void WhatIsDraggedFallsOnWhatLiesUnderThePointer()
    {
        Image target = _panel.Add<Image>(Middle + new Vector2(200f, 0f), new(100f)), thing = _panel.Add<Image>(Middle, new(100f));
        Listen<DragRecorder>(target, "target");
        Listen<DragRecorder>(thing, "thing").OnMoved = data =>
        {
            // The thing follows the pointer and was added after the target, so it would otherwise
            // be hit first and receive the drop itself.
            thing.RaycastTarget = false; // so that it doesn't cover the target
            thing.Transform.Position += new Vector3(data.Delta, 0f);
        };
        _panel.Press(Middle);
        _panel.MoveTo(Middle + new Vector2(100f, 0f));
        _panel.MoveTo(Middle + new Vector2(200f, 0f));
        _panel.Release();
        Assert.Equal(["drop target", "end thing"], _calls.TakeLast(2));
    }

    [Theory]
    [InlineData(0.1f, 2)]
    [InlineData(0.5f, 1)]
    public void QuickClicksAreCounted(float pause, int expected)
    {
        int count = 0;
        // Each click overwrites the count, so the second click's number is the one compared. The
        // time allowed between clicks lies between the two pauses.
        Listen<ClickRecorder>(_panel.Add<Image>(Middle, new(100f)), "").OnClicked = data => count = data.ClickCount;
        _panel.Click(Middle);
        _panel.Frames(1, pause);
        _panel.Click(Middle);
        Assert.Equal(expected, count);
    }

    [Fact]
    public void PointerEntersAndLeavesAllObjectsAroundItsTarget()
    {
        Image outer = _panel.Add<Image>(Middle, new(400f)), inner = _panel.Add<Image>(Middle, new(100f), outer.Transform);
        Listen<HoverRecorder>(outer, "outer");
        Listen<HoverRecorder>(inner, "inner");
        _panel.MoveTo(Middle);
        // At 740 the pointer has left the inner image, 590 to 690, but not the outer one, 440 to
        // 840. So one exit is due here and the other after the move to zero.
        _panel.MoveTo(Middle + new Vector2(100f, 0f));
        Assert.True(_panel.Events.IsPointerOverUI());
        _panel.MoveTo(Vector2.Zero);
        Assert.Equal(["enter inner", "enter outer", "exit inner", "exit outer"], _calls);
        Assert.False(_panel.Events.IsPointerOverUI());
    }

    [Fact]
    public void ATouchIsOnePointerAndNotAlsoTheMouse()
    {
        Listen<ClickRecorder>(_panel.Add<Image>(Middle, new(100f)), "it");
        _panel.Feed(InputEvent.TouchBegan(7, Middle));
        _panel.Feed(InputEvent.TouchEnded(7));
        // Two more frames give a mouse click made from the same touch time to show up as a second
        // set of calls.
        _panel.Frames(2);
        Assert.Equal(["down it", "up it", "click it"], _calls);
    }

    [Fact]
    public void MasksGroupsAndSwitchedOffTargetsLetPointersThrough()
    {
        Image under = _panel.Add<Image>(Middle, new(600f));
        RectMask2D mask = _panel.Add<RectMask2D>(Middle, new(100f));
        Image cutOff = _panel.Add<Image>(Middle, new(400f), mask.Transform);
        _panel.Frames();
        Assert.Equal(cutOff.GameObject, Hit(Middle));
        // The point at 740 lies within the image's own 440 to 840 but outside the mask's 590 to
        // 690, so the hit falls through to what is under it.
        Assert.Equal(under.GameObject, Hit(Middle + new Vector2(100f, 0f)));

        CanvasGroup group = mask.GameObject.AddComponent<CanvasGroup>();
        group.BlocksRaycasts = false;
        Assert.Equal(under.GameObject, Hit(Middle));
        // Blocking is switched on again so that the last check depends on RaycastTarget alone.
        group.BlocksRaycasts = true;
        cutOff.RaycastTarget = false;
        Assert.Equal(under.GameObject, Hit(Middle));
    }

    [Fact]
    public void CanvasWithAHigherOrderIsHitFirst()
    {
        Canvas popup = _panel.Add<Canvas>(Middle, new(100f));
        Image inPopup = _panel.Add<Image>(Middle, new(100f), popup.Transform), over = _panel.Add<Image>(Middle, new(100f));
        _panel.Frames();
        // Without an order of its own the nested canvas follows the order of the objects, and the
        // image added later wins.
        Assert.Equal(over.GameObject, Hit(Middle));
        popup.OverridesSorting = true;
        popup.SortingOrder = 5;
        _panel.Frames();
        Assert.Equal(inPopup.GameObject, Hit(Middle));
    }

    [Fact]
    public void ArrowKeysSelectTheNeighbourInTheirDirection()
    {
        Button left = AddButton(new(200f, 300f)), right = AddButton(new(500f, 310f)), above = AddButton(new(220f, 500f));
        // The click gives the keys a place to start from.
        _panel.Click(new(200f, 300f));
        Assert.Equal(left.GameObject, _panel.Events.SelectedObject);
        _panel.Type(KeyCode.Right);
        Assert.Equal(right.GameObject, _panel.Events.SelectedObject);
        // Goes back to the left button first, so that Up is judged from 200, 300. Y grows upwards,
        // which puts the button at 500 above.
        _panel.Type(KeyCode.Left);
        _panel.Type(KeyCode.Up);
        Assert.Equal(above.GameObject, _panel.Events.SelectedObject);
        // No button lies here, and a click on nothing clears the selection.
        _panel.Click(new(900f, 600f));
        Assert.Null(_panel.Events.SelectedObject);
    }

    private Button AddButton(Vector2 center)
    {
        Image image = _panel.Add<Image>(center, new(100f, 40f));
        return image.GameObject.AddComponent<Button>();
    }

    /// <summary>
    /// Takes the first hit, which is the frontmost object, or null where nothing is hit.
    /// </summary>
    private GameObject? Hit(Vector2 point) => _panel.Events.RaycastAll(point) is [var first, ..] ? first.GameObject : null;

    [Fact]
    public void HandlersThatSelectEachOtherComeToAnEnd()
    {
        SelectRecorder one = Listen<SelectRecorder>(_panel.Add<Image>(Middle, new(100f)), "one"), two = Listen<SelectRecorder>(_panel.Add<Image>(Middle, new(100f)), "two");
        one.Next = two.GameObject;
        _panel.Events.Select(one.GameObject);
        Assert.Equal(["selected one", "selected two"], _calls);
        two.Next = one.GameObject;
        // The two now select each other in a circle, and the test is that this call returns. How
        // often they were called is not checked.
        _panel.Events.Select(one.GameObject);
        two.Next = null;
        _calls.Clear();
        // Clearing the selection makes the next call a real change whichever of the two was left
        // selected. The same two calls as at first show that the circle did no lasting harm.
        _panel.Events.Select(null);
        _panel.Events.Select(one.GameObject);
        Assert.Equal(["selected one", "selected two"], _calls);
    }

    /// <summary>
    /// Adds a recorder that writes its calls under the given name, and returns it so that the
    /// caller can set its callbacks or disable it.
    /// </summary>
    private T Listen<T>(Component target, string name) where T : Recorder
    {
        T recorder = target.GameObject.AddComponent<T>();
        recorder.Note = call => _calls.Add($"{call} {name}");
        return recorder;
    }

    private abstract class Recorder : ScriptComponent
    {
        /// <summary>
        /// Does nothing until Listen sets it, so an event that comes earlier meets no null.
        /// </summary>
        public Action<string> Note = _ => { };
    }

    private sealed class ClickRecorder : Recorder, IPointerDown, IPointerUp, IPointerClick
    {
        public Action<PointerEventData>? OnClicked;

        public void OnPointerDown(PointerEventData data) => Note("down");

        public void OnPointerUp(PointerEventData data) => Note("up");

        public void OnPointerClick(PointerEventData data)
        {
            Note("click");
            OnClicked?.Invoke(data);
        }
    }

    private sealed class SelectRecorder : Recorder, ISelect
    {
        public GameObject? Next;

        public void OnSelect(BaseEventData data)
        {
            // Noted before the selection is passed on, so that the list shows the order in which
            // objects were selected.
            Note("selected");
            if (Next is not null)
                EventSystem.Current!.Select(Next);
        }
    }

    /// <summary>
    /// Serves as the source of a drag and as the place of a drop, so one recorder may receive both.
    /// </summary>
    private sealed class DragRecorder : Recorder, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IDrop
    {
        public Action<PointerEventData>? OnMoved;

        public void OnInitializePotentialDrag(PointerEventData data) => Note("potential");

        public void OnBeginDrag(PointerEventData data) => Note("begin");

        public void OnDrag(PointerEventData data)
        {
            Note("drag");
            OnMoved?.Invoke(data);
        }

        public void OnEndDrag(PointerEventData data) => Note("end");

        public void OnDrop(PointerEventData data) => Note("drop");
    }

    private sealed class HoverRecorder : Recorder, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerEventData data) => Note("enter");

        public void OnPointerExit(PointerEventData data) => Note("exit");
    }
}
