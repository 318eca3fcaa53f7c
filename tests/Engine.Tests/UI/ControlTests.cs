/*
 * Checks the controls of the user interface by feeding them pointer, touch, wheel, key and text
 * input through a Panel and reading back their state. A test builds its control with AddControl,
 * AddInputField or AddScrollView, mostly around Middle, so that a click there hits it. Input then
 * goes through the panel, and Frames lets time pass where layout, fades, gliding or springs need
 * it. Distances in the tests follow from the sizes given to the helpers, so changing a size there
 * changes the expected numbers.
 */
using Engine.Device;
using Engine.Input;
using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Engine.Tests.UI;

public sealed class ControlTests : IDisposable
{
    private static readonly Vector2 Middle = new(640f, 360f);

    private readonly Panel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void ButtonWorksOnlyWhileItIsInteractable()
    {
        int clicks = 0;
        Button button = AddControl<Button>(Middle, new(100f));
        button.OnClick.AddListener(() => clicks++);
        _panel.Click(Middle);
        // Return reaches the button because the click before has selected it, so the two inputs
        // make two clicks.
        _panel.Type(KeyCode.Return);
        Assert.Equal(2, clicks);

        button.Interactable = false;
        _panel.Click(Middle);
        Assert.Equal(ControlState.Disabled, button.State);
        Assert.Equal(2, clicks);
        button.Interactable = true;
        _panel.Click(Middle);
        Assert.Equal(3, clicks);
    }

    [Fact]
    public void PressedControlShowsItsSprite()
    {
        Button button = AddControl<Button>(Middle, new(100f));
        Image image = button.GetComponent<Image>()!;
        button.Transition = Transition.SpriteSwap;
        button.Sprites.Pressed = new(new Texture2D(1, 1), new(0f, 0f, 1f, 1f), new(0.5f), 100f);
        _panel.Press(Middle);
        Assert.Equal(button.Sprites.Pressed, image.OverrideSprite);
        // The pointer is still down here. Disabling must take the sprite back by itself, as no
        // release has come to do it.
        button.Enabled = false;
        Assert.Null(image.OverrideSprite);
    }

    [Fact]
    public void ControlShowsItsStateInTheTintOfItsGraphic()
    {
        Button button = AddControl<Button>(Middle, new(100f));
        button.Colors = new() { Pressed = Color.Red, FadeDuration = 0.1f };
        _panel.Press(Middle);
        // Green lies strictly between its start and the 0 of red, which shows that the tint fades
        // and doesn't jump. Six frames are enough to finish the 0.1 seconds.
        Assert.InRange(button.TargetGraphic!.Tint.G, 0.01f, 0.99f);
        _panel.Frames(6);
        Assert.Equal(Color.Red, button.TargetGraphic.Tint);
    }

    /// <remarks>The view is 300 x 200 and starts with other anchors; each bar is 20 wide and has 5 between it and the view.</remarks>
    [Theory]
    [InlineData(300f, 200f, 300f, 200f, 0f, 0f)]
    [InlineData(290f, 500f, 275f, 175f, 275f, 175f)] // the upright bar makes the view too narrow
    [InlineData(200f, 500f, 275f, 200f, 0f, 200f)]
    [InlineData(500f, 500f, 275f, 175f, 275f, 175f)]
    public void BarsTakeRoomFromTheViewAndNotFromEachOther(float width, float height, float viewWidth, float viewHeight, float across, float up)
    {
        // A bar costs the view 20 + 5 = 25. With content of 290 x 500, the height calls for the
        // upright bar, the view shrinks to 275, and 290 no longer fits, so the other bar appears
        // too and the height falls to 175. With a width of 200 the second bar isn't needed.
        ScrollRect scroll = _panel.Add<ScrollRect>(Middle, new(300f, 200f));
        RectTransform view = Part("view", new(0.2f), new(0.8f)), content = Part("content", Vector2.Zero, Vector2.Zero);
        content.SetParent(view);
        (scroll.Viewport, scroll.Content) = (view, content);
        (scroll.HorizontalScrollbar, scroll.VerticalScrollbar) = (Bar(), Bar());
        scroll.HorizontalScrollbarVisibility = scroll.VerticalScrollbarVisibility = ScrollbarVisibility.AutoHideExpandView;
        scroll.HorizontalScrollbarSpacing = scroll.VerticalScrollbarSpacing = 5f;
        content.SizeDelta = new(900f, 900f); // both bars are there already
        _panel.Frames(3);
        content.SizeDelta = new(width, height);
        _panel.Frames(3);
        Assert.Equal(new(viewWidth, viewHeight), view.Rect.Size);
        // A bar is as long as the view beside it, 275 or 175 when both are there, so they leave
        // the corner free. A hidden bar counts as 0.
        Assert.Equal(across, Length(scroll.HorizontalScrollbar, 0));
        Assert.Equal(up, Length(scroll.VerticalScrollbar, 1));

        static float Length(Scrollbar bar, int axis) => bar.IsActiveAndEnabled ? bar.RectTransform.Rect.Size[axis] : 0f;

        Scrollbar Bar()
        {
            RectTransform bar = Part("bar", Vector2.Zero, Vector2.Zero);
            bar.SizeDelta = new(20f);
            return bar.GameObject.AddComponent<Scrollbar>();
        }

        // Puts each part below the scroll view first. With both anchors in one point, as for the
        // bars and the content, SizeDelta is the size itself.
        RectTransform Part(string name, Vector2 anchorMin, Vector2 anchorMax)
        {
            RectTransform part = (RectTransform)new GameObject(name, typeof(RectTransform)).Transform;
            part.SetParent(scroll.Transform, keepWorldPlacement: false);
            (part.AnchorMin, part.AnchorMax) = (anchorMin, anchorMax);
            return part;
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void OneToggleOfAGroupIsOn(bool allowSwitchOff)
    {
        ToggleGroup group = _panel.Add<ToggleGroup>(Middle, new(10f));
        group.AllowSwitchOff = allowSwitchOff;
        Toggle one = AddControl<Toggle>(new(200f, 100f), new(50f)), other = AddControl<Toggle>(new(400f, 100f), new(50f));
        one.Group = other.Group = group;
        List<bool> changes = [];
        one.OnValueChanged.AddListener(changes.Add);
        _panel.Click(new(200f, 100f));
        _panel.Click(new(400f, 100f));
        Assert.Equal((false, true), (one.IsOn, other.IsOn));
        // Turning on the other toggle switches this one off and is reported to its listeners, just
        // like a click on it.
        Assert.Equal([true, false], changes);
        // A click on the toggle that is on tells the two cases apart: without AllowSwitchOff the
        // group must keep it on.
        _panel.Click(new(400f, 100f));
        Assert.Equal(!allowSwitchOff, other.IsOn);
    }

    [Fact]
    public void SliderFollowsThePointerWithinItsRange()
    {
        Slider slider = AddControl<Slider>(Middle, new(200f, 20f));
        slider.HandleRect = Stretched(slider.Transform, new(20f, 0f));
        slider.MaxValue = 10f;
        _panel.Press(Middle + new Vector2(40f, 0f));
        // The slider reaches from -100 to 100 around the middle, so a press at 40 gives (40 + 100)
        // / 200 = 0.7 of the range up to 10.
        Assert.Equal(7f, slider.Value);
        _panel.MoveTo(Middle + new Vector2(500f, 0f));
        _panel.Release();
        Assert.Equal(10f, slider.Value);
        // The centre of the handle stops at the slider's right end, 640 + 100, although the
        // pointer went on to 500.
        Assert.Equal(740f, slider.HandleRect.Position.X);
    }

    [Fact]
    public void ScrollbarKeepsValuesOfCodeButNotOfThePointerBeyondItsEnds()
    {
        Scrollbar bar = AddControl<Scrollbar>(Middle, new(200f, 20f));
        bar.HandleRect = Stretched(bar.Transform, Vector2.Zero);
        List<float> values = [];
        bar.OnValueChanged.AddListener(values.Add);
        bar.Value = -0.3f;
        bar.Value = 1.5f;
        // Both values lie outside 0 to 1 and are still reported as they were set. Only the pointer
        // is held to the range, as the drag below shows.
        Assert.Equal([-0.3f, 1.5f], values);
        bar.Value = 0f;
        _panel.Press(Middle - new Vector2(90f, 0f));
        _panel.MoveTo(Middle + new Vector2(300f, 0f));
        Assert.Equal(1f, bar.Value);
    }

    [Fact]
    public void ScrollViewFollowsTheFingerStretchesAndSpringsBack()
    {
        (ScrollRect view, RectTransform content) = AddScrollView(contentHeight: 500f);
        _panel.Press(Middle - new Vector2(0f, 20f));
        _panel.MoveTo(Middle); // the drag begins here
        _panel.MoveTo(Middle + new Vector2(0f, 50f));
        // Counts from where the drag began, not from the press: the first 20 units only start the
        // drag and don't move the content.
        Assert.Equal(50f, content.AnchoredPosition.Y, 0.01f);
        _panel.MoveTo(Middle - new Vector2(0f, 100f));
        // The content is at its top and the finger is 100 below the start of the drag. It gives
        // way, but by less than the finger moved.
        Assert.InRange(content.AnchoredPosition.Y, -99f, -1f);
        _panel.Release();
        _panel.Frames(60);
        Assert.Equal(0f, content.AnchoredPosition.Y, 0.01f);
        Assert.Equal(1f, view.VerticalNormalizedPosition, 0.001f);

        view.VerticalNormalizedPosition = 0.25f;
        // The content is 300 taller than the view and 1 means the top, so 0.25 stands for 0.75 *
        // 300 = 225. One notch of the wheel then takes it back by 50.
        Assert.Equal(225f, content.AnchoredPosition.Y, 0.01f);
        _panel.Feed(InputEvent.WheelTurned(new(0f, 1f)));
        Assert.Equal(175f, content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void ScrollViewFollowsTheLastOfTwoFingers()
    {
        RectTransform content = AddScrollView(contentHeight: 5000f).Content;
        Drag(finger: 1, from: -80f, to: -50f);
        float start = content.AnchoredPosition.Y;
        Drag(finger: 2, from: 0f, to: 30f);
        // The first finger is still down but no longer leads. Neither its movement nor its end may
        // move the content or stop the drag of the second.
        _panel.Feed(InputEvent.TouchMoved(1, Middle - new Vector2(0f, 90f)));
        _panel.Feed(InputEvent.TouchEnded(1));
        _panel.Feed(InputEvent.TouchMoved(2, Middle + new Vector2(0f, 80f)));
        // The second finger went from 30 to 80 after its drag had begun, which is the whole
        // difference of 50.
        Assert.Equal(start + 50f, content.AnchoredPosition.Y, 0.01f);

        void Drag(long finger, float from, float to)
        {
            _panel.Feed(InputEvent.TouchBegan(finger, Middle + new Vector2(0f, from)));
            _panel.Feed(InputEvent.TouchMoved(finger, Middle + new Vector2(0f, to)));
        }
    }

    [Fact]
    public void ScrollViewGlidesOnAfterAThrow()
    {
        (ScrollRect view, RectTransform content) = AddScrollView(contentHeight: 5000f);
        List<Vector2> positions = [];
        view.OnValueChanged.AddListener(positions.Add);
        _panel.Press(Middle);
        for (int i = 1; i <= 6; i++)
            _panel.MoveTo(Middle + new Vector2(0f, 15f * i));
        _panel.Release();
        float released = content.AnchoredPosition.Y;
        _panel.Frames(10);
        Assert.True(content.AnchoredPosition.Y > released + 30f);
        _panel.Frames(300);
        Assert.Equal(Vector2.Zero, view.Velocity);
        // The normalized position falls while the content rises, so a list already in descending
        // order proves that the glide never turned back on its way.
        Assert.Equal(positions.OrderByDescending(position => position.Y), positions);
    }

    /// <summary>Pages as large as the view; the finger moves against them.</summary>
    [Theory]
    [InlineData(-60f, 6, 1)] // a short throw turns the page
    [InlineData(-60f, 60, 0)] // the same way at leisure doesn't
    [InlineData(-150f, 60, 1)]
    [InlineData(150f, 6, 0)] // there is none before the first
    public void PagedViewComesToRestOnAPage(float distance, int frames, int page)
    {
        HorizontalScrollSnap view = _panel.Add<Image>(Middle, new(200f)).GameObject.AddComponent<HorizontalScrollSnap>();
        // Stretched makes it 200 + 400 wide. Once its anchors meet at the left edge, 600 is given
        // as the size itself, and the position across is -200 for each page turned.
        RectTransform content = Stretched(view.Transform, new(400f, 0f)); // three pages
        (content.AnchorMax, content.Pivot, content.SizeDelta, content.AnchoredPosition) = (new(0f, 1f), new(0f, 0.5f), new(600f, 0f), Vector2.Zero);
        new GameObject("lamp").Transform.SetParent(content); // no page: it has no place on the panel
        // Each page takes a third of the content by its anchors, and so is 200 wide like the view.
        for (int i = 0; i < 3; i++)
        {
            RectTransform part = Stretched(content, Vector2.Zero);
            (part.AnchorMin, part.AnchorMax) = (new(i / 3f, 0f), new((i + 1) / 3f, 1f));
        }
        view.Content = content;
        _panel.Frames(2);
        _panel.Press(Middle);
        for (int i = 1; i <= frames; i++)
            _panel.MoveTo(Middle + new Vector2(distance * i / frames, 0f));
        _panel.Release();
        _panel.Frames(60);
        Assert.Equal((page, 3), (view.Page, view.PageCount));
        Assert.Equal(-200f * page, content.AnchoredPosition.X, 0.1f);

        // The pointer was left where the throw ended, maybe near the edge of the view. The wheel
        // needs it above the view, and one notch turns one page.
        _panel.MoveTo(Middle);
        _panel.Feed(InputEvent.WheelTurned(new(0f, -1f)));
        _panel.Frames(60);
        Assert.Equal(-200f * (page + 1), content.AnchoredPosition.X, 0.1f);

        // The content can travel 600 - 200 = 400, so this puts it at -40. That is nearest to the
        // first page, where it must settle by itself.
        view.HorizontalNormalizedPosition = 0.1f; // as a scrollbar does
        _panel.Frames(60);
        Assert.Equal((0, 0f), (view.Page, MathF.Round(content.AnchoredPosition.X)));
    }

    [Fact]
    public void InputFieldTakesTextSelectionAndClipboard()
    {
        InputField field = AddInputField();
        List<string> ended = [];
        field.OnEndEdit.AddListener(ended.Add);
        _panel.Click(Middle);
        Assert.True(field.IsFocused && UserInput.IsTyping);
        _panel.Type("one two 三");
        _panel.Type(KeyCode.Backspace);
        Assert.Equal("one two ", field.Text);

        // Selects back over a word together with the space behind it, so "two " is cut and "one "
        // stays.
        _panel.Type(KeyCode.LeftControl, KeyCode.LeftShift, KeyCode.Left);
        _panel.Type(KeyCode.LeftControl, KeyCode.X);
        Assert.Equal(("one ", "two "), (field.Text, Clipboard.Text));
        _panel.Type(KeyCode.Home);
        _panel.Type(KeyCode.LeftControl, KeyCode.V);
        Assert.Equal("two one ", field.Text);
        Assert.Equal("two one ", field.TextComponent!.Content);

        _panel.Type(KeyCode.Return);
        Assert.False(field.IsFocused || UserInput.IsTyping);
        // The end of the edit is reported once, with the final text, though the text changed many
        // times before.
        Assert.Equal(["two one "], ended);
    }

    [Fact]
    public void CopyOfAnInputFieldHasItsOwnCaret()
    {
        InputField field = AddInputField();
        _panel.Click(Middle);
        // Copied while the original has the focus and its caret. The copy must come without that
        // caret and make its own when it is clicked.
        InputField copy = field.GameObject.Clone(field.Transform.Parent).GetComponent<InputField>()!;
        Assert.Null(copy.Transform.Find("Caret"));
        _panel.Click(Middle); // the copy lies in front
        Assert.NotNull(copy.Transform.Find("Caret"));
    }

    [Fact]
    public void InputFieldShowsWhatIsComposedButKeepsOnlyWhatIsFinished()
    {
        InputField field = AddInputField();
        field.Text = "我";
        _panel.Click(Middle);
        _panel.Feed(InputEvent.Composing("ni"));
        // The word being composed is shown at the caret, but Text leaves it out until the input
        // method sends the finished characters.
        Assert.Equal(("我", "我ni"), (field.Text, field.TextComponent!.Content));
        UserInput.Feed(InputEvent.Composing(""));
        _panel.Type("你");
        Assert.Equal(("我你", "我你"), (field.Text, field.TextComponent.Content));
        field.SelectAll();
        _panel.Feed(InputEvent.Composing("ta"));
        // A composition takes the place of the selection on screen at once, while Text changes
        // only when "他" arrives.
        Assert.Equal("ta", field.TextComponent.Content);
        UserInput.Feed(InputEvent.Composing(""));
        _panel.Type("他");
        Assert.Equal("他", field.Text);
        _panel.Type(KeyCode.Escape);
        // Escape brings back the text the field had when it got the focus, dropping both words
        // typed since.
        Assert.Equal("我", field.Text);
        field.HidesText = true;
        field.Activate();
        _panel.Feed(InputEvent.Composing("ni"));
        // One kept character and two composed ones give three stars, so what is being composed is
        // hidden as well.
        Assert.Equal("***", field.TextComponent.Content);
    }

    [Theory]
    [InlineData("click", "이수")]
    [InlineData("click within", "이수")]
    [InlineData("select", "이수")]
    [InlineData("window", "이수")]
    [InlineData("hide", "이수")]
    [InlineData("destroy", "이")] // nobody hears of its text any more
    [InlineData("enter", "이수")]
    [InlineData("enter first", "이수")] // the input method is late
    [InlineData("escape", "")]
    public void WordInTheMakingStaysInItsFieldWhenThePlayerTurnsElsewhere(string how, string kept)
    {
        // Both fields are made at the middle and the second is then moved up by 100, where the
        // "click" case finds it.
        InputField field = AddInputField(), next = AddInputField();
        next.Transform.Position += new Vector3(0f, 100f, 0f);
        _panel.Click(Middle);
        _panel.Type("이");
        _panel.Feed(InputEvent.Composing("수"));
        // Each case takes the player away from a word still being composed. It is kept as if
        // finished, except that Escape undoes the whole edit and a destroyed field is left as it
        // was.
        switch (how)
        {
            case "click": _panel.Click(Middle + new Vector2(0f, 100f)); break;
            case "click within": _panel.Click(Middle - new Vector2(90f, 0f)); break;
            case "select": next.Activate(); break;
            case "window": _panel.Feed(InputEvent.FocusLost()); break;
            case "hide": field.GameObject.SetActive(false); break;
            case "destroy": field.GameObject.Destroy(); break;
            case "enter": _panel.Type(KeyCode.Return); break;
            case "enter first":
                UserInput.Feed(InputEvent.KeyDown(KeyCode.Return));
                _panel.Feed(InputEvent.Composing(""));
                break;
            case "escape": _panel.Type(KeyCode.Escape); break;
        }
        _panel.Frames();
        // The composition must also be gone from UserInput, or it would show up in the field that
        // gets the focus next.
        Assert.Equal((kept, ""), (field.Text, UserInput.CompositionText));
        UserInput.Feed(InputEvent.Composing(""));
        _panel.Type("수"); // some input methods finish the word all the same
        Assert.Equal((kept, ""), (field.Text, next.Text));
        // Only the late end of the old word may be swallowed. A new composition in the next field
        // has to arrive, even if it is the same character.
        next.Activate();
        UserInput.Feed(InputEvent.Composing("수"));
        UserInput.Feed(InputEvent.Composing(""));
        _panel.Type("수");
        Assert.Equal("수", next.Text);
    }

    [Fact]
    public void ArabicAndHebrewStayInTheirFieldAndAreClickedWhereTheyAreSeen()
    {
        InputField field = AddInputField();
        Text label = field.TextComponent!;
        label.Font = new(FontFiles.Regular, bold: null, new([])); // all letters are boxes
        field.Text = new('א', 60);
        _panel.Click(Middle);
        // Sixty letters don't fit into the label of 200, so only a part is shown, as with text
        // that runs from left to right.
        Assert.InRange(label.Content.Length, 15, 20);
        field.Text = "abc אבגדה";
        _panel.Frames();
        // The Hebrew letters have the indices 4 to 8 and run from right to left. A click at a
        // letter's right edge therefore puts the caret before it, and one at its left edge behind
        // it.
        for (int index = 4; index < 9; index++)
        {
            TextCharacter letter = label.Generator.Characters[index];
            Assert.Equal(index, CaretAfterClick(letter.Position.X + letter.Width - 1f));
            Assert.Equal(index + 1, CaretAfterClick(letter.Position.X + 1f));
        }
        Assert.Equal(9, CaretAfterClick(label.Generator.Characters[9].Position.X + 5f)); // beside the text, to go on writing

        // Takes x from the middle of the label, which is how the generator gives its positions,
        // and returns the caret the click leads to.
        int CaretAfterClick(float x)
        {
            _panel.Frames(1, 1f); // else it is a double click
            _panel.Click(Middle with { X = Middle.X + x });
            return field.CaretPosition;
        }
    }

    [Fact]
    public void EndlessTextCanStillBeTypedInto()
    {
        InputField field = AddInputField();
        // Long enough that work which grows too fast with the length of the text would show. The
        // click and the typed character must still get through.
        field.Text = new('m', 100_000);
        _panel.Click(Middle);
        _panel.Type("!");
        Assert.Equal(100_001, field.Text.Length);
    }

    [Fact]
    public void LongTextScrollsWithTheCaretAndKeepsToItsLimit()
    {
        InputField field = AddInputField();
        field.CharacterLimit = 60;
        _panel.Click(Middle);
        _panel.Type(string.Concat(Enumerable.Repeat("0123456789", 7)));
        // Of the 70 digits typed the last 10 are refused. The sixtieth is a 9, which is why the
        // shown end is "6789".
        Assert.Equal(60, field.Text.Length);
        string shown = field.TextComponent!.Content;
        Assert.EndsWith("6789", shown);
        Assert.InRange(shown.Length, 15, 40);
        _panel.Type(KeyCode.Home);
        Assert.StartsWith("0123", field.TextComponent.Content);
        _panel.Type(KeyCode.End, KeyCode.Return);
        Assert.StartsWith("0123", field.TextComponent.Content); // without the keyboard it shows its beginning
        _panel.Frames(20); // or it would be a double click
        _panel.Click(Middle - new Vector2(90f, 0f));
        // The label starts 100 left of the middle, so the click lies 10 inside it, within the
        // first characters. Getting the focus must not scroll the text first.
        Assert.InRange(field.CaretPosition, 1, 2); // where the player clicked, not where that is after scrolling
        Assert.StartsWith("0123", field.TextComponent.Content);
        field.CharacterLimit = 2;
        // Each text is an "a" and one visible character of two or more chars, together over the
        // limit of 2. Cutting after two chars would split that character, so it has to go as a
        // whole.
        foreach (string tooLong in new[] { "a😀", "ae\u0301", "a👩‍👧" })
        {
            field.Text = tooLong;
            Assert.Equal("a", field.Text);
        }
        _panel.Type("bc");
        Assert.Equal("ab", field.Text);
        _panel.Type(KeyCode.LeftControl, KeyCode.A);
        _panel.Type("de");
        Assert.Equal("de", field.Text); // what is selected makes room
    }

    [Fact]
    public void DropdownOffersItsChoicesAndClosesOnAClickBeside()
    {
        Dropdown dropdown = AddControl<Dropdown>(Middle, new(200f, 40f));
        Image template = _panel.Add<Image>(Middle - new Vector2(0f, 100f), new(200f, 120f), dropdown.Transform);
        Toggle item = _panel.Add<Toggle>(Middle - new Vector2(0f, 60f), new(200f, 40f), template.Transform);
        Text label = _panel.Add<Text>(Middle - new Vector2(0f, 60f), new(200f, 40f), item.Transform);
        template.GameObject.SetActive(false);
        dropdown.Template = template.RectTransform;
        dropdown.ItemText = label;
        dropdown.AddOptions(["low", "medium", "high"]);
        List<int> chosen = [];
        dropdown.OnValueChanged.AddListener(chosen.Add);

        _panel.Click(Middle);
        Assert.True(dropdown.IsOpen);
        _panel.Frames();
        // The items are 40 high and the first is centred 60 below the middle, as in the template,
        // so the second is centred at 100.
        _panel.Click(Middle - new Vector2(0f, 100f)); // the second item
        Assert.Equal([1], chosen);
        Assert.False(dropdown.IsOpen);

        _panel.Frames(2);
        _panel.Click(Middle);
        _panel.Frames();
        _panel.Click(new(20f, 20f));
        Assert.False(dropdown.IsOpen);
        // Closing by a click beside the list keeps the earlier choice.
        Assert.Equal(1, dropdown.Value);
    }

    [Fact]
    public void EscapeClosesADropdown()
    {
        Dropdown dropdown = AddControl<Dropdown>(Middle, new(200f, 40f));
        Image template = _panel.Add<Image>(Middle - new Vector2(0f, 100f), new(200f, 120f), dropdown.Transform);
        _panel.Add<Toggle>(Middle - new Vector2(0f, 60f), new(200f, 40f), template.Transform);
        template.GameObject.SetActive(false);
        dropdown.Template = template.RectTransform;
        dropdown.AddOptions(["low", "high"]);
        _panel.Click(Middle);
        Assert.True(dropdown.IsOpen);
        GameObject copy = dropdown.Transform.Root.GameObject.Clone();
        // The two images are those of the dropdown and its inactive template. An open list taken
        // along into the copy would add more.
        Assert.Equal(2, copy.GetComponentsInChildren<Image>(includeInactive: true).Length); // its list is closed
        copy.DestroyNow();
        _panel.Type(KeyCode.Escape);
        Assert.False(dropdown.IsOpen);
        // The selection returns to the dropdown, so the keyboard can go on from there after the
        // list is gone.
        Assert.Equal(dropdown.GameObject, _panel.Events.SelectedObject);
    }

    /// <summary>
    /// Puts the control on the same object as an Image, which gives it an area to be hit and a
    /// graphic to show its state.
    /// </summary>
    private T AddControl<T>(Vector2 center, Vector2 size) where T : Selectable
        => _panel.Add<Image>(center, size).GameObject.AddComponent<T>();

    /// <summary>
    /// Makes a child that fills its parent, with sizeDelta added to the parent's size. Zero makes
    /// it just as large; callers that need a fixed size move the anchors together afterwards.
    /// </summary>
    private static RectTransform Stretched(Transform parent, Vector2 sizeDelta)
    {
        var rect = (RectTransform)new GameObject("part", typeof(RectTransform)).Transform;
        rect.SetParent(parent, keepWorldPlacement: false);
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (Vector2.Zero, Vector2.One, sizeDelta);
        return rect;
    }

    /// <summary>
    /// The label is centred in the field and 10 narrower on each side. Tests rely on its left edge
    /// being 100 from the middle and on its width of 200 for how much text is shown.
    /// </summary>
    private InputField AddInputField()
    {
        InputField field = AddControl<InputField>(Middle, new(220f, 40f));
        Text label = _panel.Add<Text>(Middle, new(200f, 30f), field.Transform);
        label.FontSize = 16;
        field.TextComponent = label;
        return field;
    }

    /// <summary>A view of 200 x 200 around the middle that shows the top of its content.</summary>
    private (ScrollRect View, RectTransform Content) AddScrollView(float contentHeight)
    {
        ScrollRect view = _panel.Add<Image>(Middle, new(200f)).GameObject.AddComponent<ScrollRect>();
        RectTransform content = Stretched(view.Transform, new(0f, contentHeight));
        // Both anchors now lie on the top edge, so contentHeight is the height itself. With the
        // pivot at the top as well, a position of 0 shows the beginning and a larger Y scrolls
        // further down.
        content.AnchorMin = new(0f, 1f);
        content.Pivot = new(0.5f, 1f);
        view.Content = content;
        view.Horizontal = false;
        // Lets the layout settle before a test measures or drags.
        _panel.Frames(2);
        return (view, content);
    }
}
