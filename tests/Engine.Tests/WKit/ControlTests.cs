/*
 * Drives the WKit controls as a player would, with pointer, touch, wheel and keys, and checks
 * their values, events and places. AddControl makes an area with a collider and puts the control
 * on it, and AddList fills a scroll view with buttons; places count from the middle of the screen,
 * like those on the root. Feeding input lets the controls act on it, and further calls of Frames
 * give colours, springs and lists the time to settle. A test has its own toolkit, which Dispose
 * takes down.
 */
using Engine.Collisions;
using Engine.Input;
using Engine.Rendering.Textures;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.UI.Fonts;
using Engine.WKit;
using Engine.WKit.Controls;
using Engine.WKit.Html;
using Engine.WKit.Layouts;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.Tests.WKit;

public sealed class ControlTests : IDisposable
{
    private readonly Toolkit _toolkit = new();

    public void Dispose() => _toolkit.Dispose();

    [Theory]
    [InlineData(float.NaN, 0f)]
    [InlineData(-1f, 0f)]
    [InlineData(3f, 1f)]
    [InlineData(0.25f, 0.25f)]
    public void ProgressStaysBetweenNothingAndAll(float value, float expected)
    {
        WKSprite bar = Toolkit.Add<WKSprite>(_toolkit.Root.Transform, 50f);
        WKProgressBar progress = bar.GameObject.AddComponent<WKProgressBar>();
        (progress.Foreground, progress.Value) = (bar, 0.5f);
        // The bar is 100 wide around 50, so its left end is at 0. Half of it is 50 wide around 25.
        Assert.Equal((50, 25f), (bar.Width, bar.Transform.LocalPosition.X)); // keeps its left end
        progress.Value = value;
        Assert.Equal(expected, progress.Value);
        Assert.Equal(expected * 100f, bar.Width);
        bar.SetRect(0f, 0f, 200f, 100f); // a new size for the whole bar
        // The bar has been resized from outside, so the new 200 must become the full length
        // instead of the 100 remembered before. A filled sprite keeps its width and shows the
        // value in FillAmount.
        progress.RefreshNow();
        Assert.Equal(expected * 200f, bar.Width);
        bar.Type = ImageType.Filled;
        progress.RefreshNow();
        Assert.Equal(expected, bar.FillAmount);
    }

    [Fact]
    public void SliderFollowsPointerAndKeysAndTellsWhoChanged()
    {
        WKSlider slider = AddControl<WKSlider>(0f, 0f, 200, 20);
        slider.Thumb = _toolkit.AddArea(0f, 0f, 10, 10, depth: 1).Transform;
        List<float> heard = [];
        slider.Changed.AddListener(() => heard.Add(WKProgressBar.Current!.Value));
        _toolkit.Press(Toolkit.Middle + new Vector2(50f, 0f));
        // The pointer is now far above the slider, but the drag that began on it goes on and only
        // X counts.
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(-50f, 300f)));
        _toolkit.Feed(InputEvent.MouseUp(0));
        // The slider reaches from -100 to 100, so 50 is 150 / 200 = 0.75 and -50 is 50 / 200 =
        // 0.25. Letting go adds no third change.
        Assert.Equal([0.75f, 0.25f], heard.Select(value => MathF.Round(value, 3)));
        Assert.Equal(-50f, slider.Thumb.LocalPosition.X, 0.1f);
        // The press has selected the slider, so the key goes to it and adds a step of 0.1.
        _toolkit.Feed(InputEvent.KeyDown(KeyCode.Right));
        Assert.Equal(0.35f, slider.Value, 0.001f);
        // Current names the sender only while the listeners run.
        Assert.Null(WKProgressBar.Current);
    }

    [Fact]
    public void ToggleSwitchesOthersOfItsGroupOff()
    {
        WKToggle one = AddControl<WKToggle>(0f, 0f, 50, 50), two = AddControl<WKToggle>(100f, 0f, 50, 50);
        one.Mark = _toolkit.AddArea(0f, 0f, 10, 10);
        one.Group = two.Group = 1;
        _toolkit.Click(Toolkit.Middle);
        Assert.True(one.Value && one.Mark.Enabled);
        _toolkit.Click(Toolkit.Middle); // stays on
        Assert.True(one.Value);
        _toolkit.Click(Toolkit.Middle + new Vector2(100f, 0f));
        Assert.True(two.Value && !one.Value && !one.Mark.Enabled);
        one.GameObject.SetActive(false);
        // A toggle that is switched off as an object still rules its group when code sets its
        // value.
        one.Value = true;
        Assert.False(two.Value);
        one.GameObject.SetActive(true);
        // The source is on, and so would its copy be; the group must still end up with one that is
        // on.
        one.GameObject.Clone(_toolkit.Root.Transform);
        Assert.Single(GameObject.FindAll<WKToggle>(), static toggle => toggle.Value);
    }

    [Fact]
    public void ButtonHearsClicksWhileItIsOn()
    {
        WKButton button = AddControl<WKButton>(0f, 0f, 50, 50);
        int clicks = 0;
        // A call with the wrong Current would add 100, so the one count checks both the number of
        // clicks and the sender.
        button.Clicked.AddListener(() => clicks += WKButton.Current == button ? 1 : 100);
        _toolkit.Click(Toolkit.Middle);
        _toolkit.Type(KeyCode.Return); // it is selected now
        Assert.Equal(2, clicks);
        button.Enabled = false;
        _toolkit.Click(Toolkit.Middle);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void ButtonShowsWhatThePointerDoesAndGetsItsColourBack()
    {
        WKButtonColor look = AddControl<WKButtonColor>(0f, 0f, 50, 50);
        // The test sets no target: the control has found the widget on its own object.
        WKWidget widget = look.Target!;
        widget.Color = new(0.5f, 0.5f, 0.5f, 0.8f);
        _toolkit.Press(Toolkit.Middle);
        _toolkit.Frames(10);
        // The tint multiplies the widget's own colour, alpha included, instead of replacing it.
        // Ten frames let the change of colour run to its end.
        Assert.Equal(widget.Color, new Color(0.5f, 0.5f, 0.5f, 0.8f) * look.Pressed);
        look.Enabled = false;
        _toolkit.Frames(10);
        Assert.Equal(new(0.5f, 0.5f, 0.5f, 0.8f), widget.Color);
    }

    /// <remarks>A click on a row often makes another one like it.</remarks>
    [Theory, InlineData(typeof(WKButtonColor)), InlineData(typeof(UIButtonColorExt))]
    public void CopyOfAPressedButtonHasItsOwnColour(Type look)
    {
        GameObject button = AddControl<WKButton>(0f, 0f, 50, 50).GameObject;
        button.AddComponent(look);
        _toolkit.Press(Toolkit.Middle);
        // Two frames only, so that the copy is made while the button is pressed and has its tint.
        _toolkit.Frames(2);
        GameObject copy = button.Clone(_toolkit.Root.Transform);
        // Moved away from the pointer, which would otherwise colour the copy for a reason of its
        // own.
        copy.Transform.LocalPosition = new(100f, 0f, 0f);
        _toolkit.Frames(10);
        Assert.Equal(Color.White, copy.GetComponent<WKWidget>()!.Color);
    }

    [Fact]
    public void ButtonKeepsTheColourThatItGotSinceItWasUsed()
    {
        WKWidget widget = AddControl<WKButtonColor>(0f, 0f, 50, 50).Target!;
        // The first visit makes the button take note of its colour. After the second it must go
        // back to the red set in between, and not to the colour noted first.
        Visit();
        widget.Color = Color.Red;
        Visit();
        Assert.Equal(Color.Red, widget.Color);

        void Visit()
        {
            _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle));
            _toolkit.Frames(10);
            // The default point is the corner of the screen, well off the button.
            _toolkit.Feed(InputEvent.MouseMoved(default));
            _toolkit.Frames(10);
        }
    }

    [Fact]
    public void InputTakesTextUntilItIsSubmitted()
    {
        WKInput input = AddControl<WKInput>(0f, 0f, 300, 40);
        input.Label = AddLabel(input.Transform, 300, 40);
        List<string> heard = [];
        input.Changed.AddListener(() => heard.Add(WKInput.Current!.Value));
        input.Submitted.AddListener(() => heard.Add("submitted " + input.Value));
        _toolkit.Click(Toolkit.Middle);
        Assert.True(input.IsSelected && UserInput.IsTyping);
        _toolkit.Feed(InputEvent.Typed("nme"));
        // The caret goes back from the end to just behind the n, so the a lands inside the word.
        _toolkit.Type(KeyCode.Left, KeyCode.Left);
        _toolkit.Feed(InputEvent.Typed("a"));
        Assert.Equal("name", input.Label.Text);
        _toolkit.Feed(InputEvent.Composing("你"));
        _toolkit.Type(KeyCode.Return);
        // Return takes the composed character over at the caret and then submits, so the last text
        // is reported once as a change and once as submitted.
        Assert.Equal(["nme", "name", "na你me", "submitted na你me"], heard);
        Assert.False(input.IsSelected || UserInput.IsTyping);

        WKInput copy = input.GameObject.Clone(input.Transform.Parent).GetComponent<WKInput>()!;
        // The copy lies in the same place, so the source has to go before the click can reach the
        // copy.
        input.GameObject.SetActive(false);
        _toolkit.Click(Toolkit.Middle);
        Assert.NotNull(copy.Transform.Find("caret")); // its own
    }

    [Fact]
    public void HiddenInputTakesATextAndShowsItLater()
    {
        WKInput input = AddControl<WKInput>(0f, 0f, 300, 40);
        input.Label = AddLabel(input.Transform, 300, 40);
        _toolkit.Frames();
        input.GameObject.SetActive(false);
        input.Value = "hidden";
        input.GameObject.SetActive(true);
        // Read without a frame in between: becoming active is enough to bring the label up to
        // date.
        Assert.Equal("hidden", input.Label.Text);
        input.Enabled = false; // still seen
        input.Value = "off";
        Assert.Equal("off", input.Label.Text);
    }

    [Fact]
    public void PopupListOffersItsTextsUntilOneIsChosenOrSomethingElsePressed()
    {
        WKPopupList list = AddControl<WKPopupList>(0f, 0f, 200, 40);
        (list.Items, list.Label) = (["low", "middle", "high"], AddLabel(list.Transform, 200, 40));
        list.Value = "low";
        _toolkit.Click(Toolkit.Middle);
        Assert.True(list.IsOpen);
        Assert.Equal(1, list.GameObject.Clone(_toolkit.Root.Transform).Transform.ChildCount); // closed: only the label
        _toolkit.Frames();
        // The control ends at -20 and rows of 40 follow, with their middles at -40, -80 and -120,
        // so this is the third.
        _toolkit.Click(Toolkit.Middle - new Vector2(0f, 120f));
        Assert.Equal(("high", 2, "high", false), (list.Value, list.Index, list.Label!.Text, list.IsOpen));
        _toolkit.Click(Toolkit.Middle);
        // A press elsewhere closes the list and leaves the value alone.
        _toolkit.Click(Toolkit.Middle + new Vector2(500f, 0f));
        _toolkit.Frames();
        Assert.False(list.IsOpen);
        Assert.Equal("high", list.Value);
    }

    [Fact]
    public void PopupListThatIsHigherThanTheScreenScrolls()
    {
        WKPopupList list = AddControl<WKPopupList>(0f, 0f, 200, 40);
        (list.Items, list.Label) = ([.. Enumerable.Range(0, 100).Select(item => $"{item}")], AddLabel(list.Transform, 200, 40));
        _toolkit.Click(Toolkit.Middle);
        _toolkit.Frames();
        // The drag begins on a row and moves 4000 upwards in ten steps, as much as the 100 rows
        // are high, so it comes to the end of the list. It must neither choose the row it began on
        // nor close the list.
        _toolkit.Press(Toolkit.Middle - new Vector2(0f, 500f));
        for (int i = 1; i <= 10; i++)
            _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(0f, 400f * i - 500f)));
        _toolkit.Feed(InputEvent.MouseUp(0));
        _toolkit.Frames(100);
        Assert.True(list.IsOpen);
        _toolkit.Click(Toolkit.Middle - new Vector2(0f, 520f));
        Assert.Equal("99", list.Value);

        list.Items.RemoveRange(10, 90); // fits on the screen, but not into the panel
        WKPanel around = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        (around.Clipping, around.BaseClipRegion) = (WKClipping.Soft, new(0f, 0f, 400f, 400f));
        list.Transform.SetParent(around.Transform, keepWorldPlacement: false);
        _toolkit.Frames();
        _toolkit.Click(Toolkit.Middle);
        // The panel reaches down to -200 and the control to -20, which leaves 180 for ten rows of
        // 40. W is the height of the region.
        Assert.Equal(180f, list.GetComponentInChildren<WKScrollView>()!.Panel.BaseClipRegion.W, 0.1f);
    }

    [Fact]
    public void ScrollViewMovesWithDragsOfItsControlsAndComesBackFromBeyondItsEnd()
    {
        WKScrollView view = AddList(rows: 10);
        Transform contents = view.Transform;
        int clicks = 0;
        view.GetComponentInChildren<WKButton>()!.Clicked.AddListener(() => clicks++);

        // Pressed on the first row, whose button counts the clicks: a drag that starts on a button
        // must not click it.
        _toolkit.Press(Toolkit.Middle + new Vector2(0f, 130f));
        for (int i = 1; i <= 10; i++)
            _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(0f, 130f + i * 5f)));
        Assert.InRange(contents.LocalPosition.Y, 39f, 51f); // the threshold may be missing
        // The contents move with the panel's transform, and the clip offset moves the other way by
        // the same amount, so the window stands still on the screen.
        Assert.Equal(new Vector2(0f, -contents.LocalPosition.Y), view.Panel.ClipOffset);
        for (int i = 1; i <= 20; i++)
            _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(0f, 180f - i * 20f)));
        Assert.True(contents.LocalPosition.Y < 0f); // pulled beyond the beginning
        _toolkit.Feed(InputEvent.MouseUp(0));
        _toolkit.Frames(100);
        // On release the list springs back to its beginning, for which it needs some frames.
        Assert.Equal(0f, contents.LocalPosition.Y, 0.2f);
        Assert.Equal(0, clicks);

        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle));
        _toolkit.Feed(InputEvent.WheelTurned(new(0f, -2f)));
        Assert.Equal(100f, contents.LocalPosition.Y, 0.2f); // 400 of rows in a window of 300
    }

    [Fact]
    public void ScrollViewFollowsTheLastOfTwoFingers()
    {
        WKScrollView view = AddList(rows: 20);
        // The first finger moves a little and stays down, then the second does the same and takes
        // the view over.
        Touch(1, 20f, 0f);
        Touch(2, 100f, 80f);
        float start = view.Transform.LocalPosition.Y;
        // The first finger is no longer followed, so its move of 60 and its end add nothing. Only
        // the second one counts, from 80 to 130.
        _toolkit.Feed(InputEvent.TouchMoved(1, Toolkit.Middle + new Vector2(0f, 60f)));
        _toolkit.Feed(InputEvent.TouchEnded(1));
        _toolkit.Feed(InputEvent.TouchMoved(2, Toolkit.Middle + new Vector2(0f, 130f)));
        Assert.Equal(start + 50f, view.Transform.LocalPosition.Y, 0.2f);

        void Touch(long finger, float from, float to)
        {
            _toolkit.Feed(InputEvent.TouchBegan(finger, Toolkit.Middle + new Vector2(0f, from)));
            _toolkit.Feed(InputEvent.TouchMoved(finger, Toolkit.Middle + new Vector2(0f, to)));
        }
    }

    [Fact]
    public void ScrollViewIsDraggedOnWhenTheRowUnderThePointerGoes()
    {
        WKScrollView view = AddList(rows: 10);
        _toolkit.Press(Toolkit.Middle + new Vector2(0f, 130f));
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(0f, 80f)));
        float before = view.Transform.LocalPosition.Y;
        // The first button found is the row under the pointer, on which the drag began. The drag
        // must not end with it.
        view.GetComponentInChildren<WKButton>()!.GameObject.SetActive(false);
        _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(0f, 20f)));
        Assert.True(view.Transform.LocalPosition.Y < before);
        _toolkit.Feed(InputEvent.MouseUp(0));
        _toolkit.Frames(100);
        Assert.Equal(40f, view.Transform.LocalPosition.Y, 0.2f); // back at its beginning, which is the second row now
    }

    [Fact]
    public void ScrollViewBringsRowsIntoSightAndItsBarAlong()
    {
        WKScrollView view = AddList(rows: 20);
        view.VerticalBar = AddControl<WKScrollBar>(300f, 0f, 20, 300);
        view.VerticalBar.Direction = SlideDirection.TopToBottom;
        Transform row = view.Transform.GetChild(15);
        // The view gets there by way of a WKSpringPanel on its object, so the component can be
        // fetched right after this call and asked to report the arrival.
        view.ScrollIntoView(row, strength: 20f);
        (int Id, Vector3 Position) arrived = default;
        view.GetComponent<WKSpringPanel>()!.FinishedWith = (id, position) => arrived = (id, position);
        _toolkit.Frames(100);
        // The lower edge of row 15 is 16 * 40 = 640 below the top, and 640 - 300 = 340 brings it
        // just to the end of the window.
        Assert.Equal(new(0f, 340f, 0f), arrived.Position, new NearVector(0.01f)); // 16 rows of 40 below the top, 300 are seen
        // The size is the share of the list that is seen, and the value the share of the way,
        // which is 800 - 300 = 500 long.
        Assert.Equal((300f / 800f, 340f / 500f), (view.VerticalBar.Size, MathF.Round(view.VerticalBar.Value, 4)));
        // It works in the other direction too: setting the bar moves the contents, and moving the
        // contents sets the bar.
        view.VerticalBar.Value = 1f;
        Assert.Equal(500f, view.Transform.LocalPosition.Y, 0.01f);
        view.ResetPosition();
        Assert.Equal(0f, view.VerticalBar.Value, 0.001f);
    }

    [Fact]
    public void ScrollViewGoesOnWithAnotherPanelAndGoesWithTheLast()
    {
        WKScrollView view = AddList(rows: 10);
        WKPanel first = view.Panel, second = view.GameObject.AddComponent<WKPanel>();
        int errors = Log.ErrorCount;
        // The view must change over to the second panel when its first one goes, and also bear
        // that its collider is replaced in the same frame.
        first.Destroy();
        view.GetComponent<BoxCollider>()!.Destroy();
        view.GameObject.AddComponent<BoxCollider>();
        _toolkit.Frames(2);
        Assert.Same(second, view.Panel);
        second.Destroy();
        _toolkit.Frames(2);
        // Without a panel the view goes as well, and none of these steps may log an error.
        Assert.Equal((false, errors), (view.Exists(), Log.ErrorCount));
    }

    [Fact]
    public void ListThatBecomesShortWhileItsEndIsSeenShowsWhatIsLeft()
    {
        WKScrollView view = AddList(rows: 20);
        // Goes to the end, where the contents stand at 800 - 300 = 500. That place is far beyond
        // the end of the three rows that stay active.
        view.ScrollIntoView(view.Transform.GetChild(19), strength: 20f);
        _toolkit.Frames(100);
        for (int row = 3; row < 20; row++)
            view.Transform.GetChild(row).GameObject.SetActive(false);
        _toolkit.Frames(2);
        Assert.InRange(view.Transform.LocalPosition.Y, 0f, 180.5f); // it is 120 high, and 300 are seen
        float position = view.Transform.LocalPosition.Y;
        // Three rows of 40 fit into the window, so there is nothing to scroll and a drag must
        // leave the contents in their place.
        _toolkit.Press(Toolkit.Middle);
        for (int i = 1; i <= 5; i++)
            _toolkit.Feed(InputEvent.MouseMoved(Toolkit.Middle + new Vector2(0f, 20f * i)));
        _toolkit.Feed(InputEvent.MouseUp(0));
        Assert.Equal(position, view.Transform.LocalPosition.Y, 0.01f); // all of it is seen
    }

    [Fact]
    public void WhoeverHearsOfAnArrivalMaySendThePanelOnOrFail()
    {
        WKScrollView view = AddList(rows: 20);
        WKSpringPanel spring = WKSpringPanel.Begin(view.GameObject, new(0f, 40f, 0f), strength: 20f, id: 1);
        List<int> arrived = [];
        spring.Finished.AddListener(() =>
        {
            // Sends the panel on from inside its own arrival. The id is checked so that the second
            // arrival does not start a third trip.
            if (spring.Id == 1)
                WKSpringPanel.Begin(view.GameObject, new(0f, 80f, 0f), strength: 20f, id: 2);
        });
        // Begin must use the same component again for the second trip, since this handler is set
        // on it just once and still hears both arrivals.
        spring.FinishedWith = (id, _) =>
        {
            arrived.Add(id);
            throw new InvalidOperationException("a faulty handler");
        };
        _toolkit.Frames(200);
        // The id is that of the trip that ended, even though Finished has started the next one.
        // The exception must neither stop the second trip nor leave Current set.
        Assert.Equal([1, 2], arrived);
        Assert.Null(WKSpringPanel.Current);
    }

    [Theory]
    [InlineData(50, 80f, 75f)] // sticks out
    [InlineData(50, 20f, 20f)]
    [InlineData(300, 80f, 50f)] // leaves a gap at the left
    [InlineData(300, 20f, 20f)]
    public void PanelKeepsThingsWithinItsRegionOrFilled(int width, float x, float expected)
    {
        WKPanel panel = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        (panel.Clipping, panel.BaseClipRegion, panel.ClipSoftness) = (WKClipping.Soft, new(0f, 0f, 220f, 200f), new(10f, 0f));
        Transform thing = _toolkit.AddArea(x, 0f, width, 50, parent: panel.Transform).Transform;
        // A thing of 50 at 80 ends at 105, so it goes back by 5 to 75. One of 300 at 80 begins at
        // -70 and leaves 30 uncovered, so it goes to 50; at 20 it covers the region and stays.
        // Here it gets there over some frames, below at once.
        panel.ConstrainToBounds(thing, immediate: false);
        _toolkit.Frames(100);
        Assert.Equal(expected, thing.LocalPosition.X, 0.1f);
        thing.LocalPosition = new(x, 0f, 0f);
        panel.ConstrainToBounds(thing, immediate: true);
        Assert.Equal(expected, thing.LocalPosition.X, 0.1f);
    }

    [Fact]
    public void TableIsAsWideAndHighAsItsWidgets()
    {
        WKTable table = Toolkit.Add<WKTable>(_toolkit.Root.Transform);
        (table.Columns, table.Padding) = (2, new(5f, 0f));
        WKTexture[] cells = [.. new[] { 100, 20, 60, 40 }.Select(size => _toolkit.AddArea(0f, 0f, size, size, parent: table.Transform))];
        cells[0].GameObject.AddComponent<UINoBounds>(); // takes no room
        // An inactive child must not count either, or its cell would be 500 wide.
        _toolkit.AddArea(0f, 0f, 500, 500, parent: cells[1].Transform).GameObject.SetActive(false);
        table.repositionNow = true;
        _toolkit.Frames();
        // The cells now lie where the table has put them, and measuring them there must give the
        // same places again.
        table.Reposition(); // changes nothing
        // The first column is 60 + 2 * 5 = 70 wide, so the second cell is at 70 + 5 + 10 = 85. The
        // first row is 20 high, so the third cell is at -20 - 30 = -50. The first cell has no size
        // and sits at the padding.
        Assert.Equal([new(5f, 0f), new(85f, -10f), new(35f, -50f), new(95f, -40f)], cells.Select(cell => cell.Transform.LocalPosition.AsVector2()));
    }

    [Fact]
    public void WrappedChildrenStandForAWholeList()
    {
        WKPanel panel = Toolkit.Add<WKPanel>(_toolkit.Root.Transform);
        (panel.Clipping, panel.BaseClipRegion) = (WKClipping.Soft, new(0f, -100f, 100f, 200f));
        WKWrapContent content = Toolkit.Add<WKWrapContent>(panel.Transform);
        (content.ItemSize, content.LastIndex) = (50f, 99);
        // The region shows four items of 50; the six children also cover what lies just outside
        // it.
        for (int i = 0; i < 6; i++)
            _toolkit.AddArea(0f, 0f, 100, 50, parent: content.Transform);
        Dictionary<GameObject, int> shown = [];
        // Keyed by object, so the later index of a child replaces its earlier one and six entries
        // remain however often they are placed again.
        content.ItemPlaced += (item, index) => shown[item] = index;
        _toolkit.Frames();
        Assert.Equal(Enumerable.Range(0, 6), shown.Values.Order());
        // Jumps in one step from the beginning to the end of 100 items, past many more than there
        // are children. The last six, 94 to 99, must be there after a frame.
        panel.Scroll(new(0f, 100 * 50f - 200f, 0f));
        _toolkit.Frames();
        Assert.Equal(Enumerable.Range(94, 6), shown.Values.Order());
    }

    [Fact]
    public void KeysLeadThroughAPanelAndUseItsControls()
    {
        AddControl<WKButton>(0f, 50f, 900, 600); // the back of the panel is no neighbour
        WKToggle toggle = AddControl<WKToggle>(0f, 100f, 50, 50);
        WKSlider slider = AddControl<WKSlider>(20f, 0f, 200, 20);
        WKPopupList list = AddControl<WKPopupList>(0f, -100f, 200, 40);
        (list.Items, list.Label, list.Value) = (["low", "high"], AddLabel(list.Transform, 200, 40), "low");
        // A starting point for the keys, which act on the selected control.
        EventSystem.Current!.Select(toggle.GameObject);
        _toolkit.Type(KeyCode.Return, KeyCode.Down, KeyCode.Right, KeyCode.Down);
        // Return switches the toggle, Down leads to the slider although it lies 20 to the side,
        // Right adds 0.1 to it, and the second Down leads on to the list.
        Assert.Equal((true, 0.1f), (toggle.Value, slider.Value));
        // In a call of its own, so that the list is open before the next keys arrive.
        _toolkit.Type(KeyCode.Return); // opens the list
        _toolkit.Type(KeyCode.Down, KeyCode.Down, KeyCode.Return);
        Assert.Equal(("high", false), (list.Value, list.IsOpen));
        // While the list is closed, Left takes the item before the present one without opening it,
        // and Up leads back to the slider.
        _toolkit.Type(KeyCode.Left, KeyCode.Up);
        Assert.Equal("low", list.Value);
        Assert.Equal(slider.GameObject, EventSystem.Current.SelectedObject);
    }

    private static WKLabel AddLabel(Transform parent, int width, int height)
    {
        WKLabel label = Toolkit.Add<WKLabel>(parent);
        (label.Font, label.Width, label.Height, label.Depth) = (Font.Default, width, height, 1);
        return label;
    }

    private T AddControl<T>(float x, float y, int width, int height, Transform? parent = null) where T : Component
    {
        WKTexture area = _toolkit.AddArea(x, y, width, height, parent: parent);
        // The collider has the size of the area and is there before the control is added, so the
        // control finds both on its object from the start.
        area.GameObject.AddComponent<BoxCollider>().Size = new(width, height, 0f);
        return area.GameObject.AddComponent<T>();
    }

    /// <summary>A list of buttons, 40 high each, in a window of 300.</summary>
    private WKScrollView AddList(int rows)
    {
        WKScrollView view = Toolkit.Add<WKScrollView>(_toolkit.Root.Transform);
        (view.Panel.Clipping, view.Panel.BaseClipRegion, view.Panel.ClipSoftness) = (WKClipping.Soft, new(0f, 0f, 200f, 320f), new(0f, 10f));
        for (int i = 0; i < rows; i++)
            AddControl<WKButton>(0f, 130f - 40f * i, 200, 40, view.Transform);
        _toolkit.Frames(2);
        return view;
    }
}
