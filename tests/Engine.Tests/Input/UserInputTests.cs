using Engine.Collisions;
using Engine.Device;
using Engine.Input;
using Engine.Rendering;
using Engine.Rendering.Views;
using Engine.UI.Immediate;

namespace Engine.Tests.Input;

public sealed class UserInputTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AClickWithinOneFrameIsSeenAsPressAndThenRelease()
    {
        Do(InputEvent.MouseMoved(new(10f, 20f)), InputEvent.MouseDown(0), InputEvent.MouseUp(0), InputEvent.MouseMoved(new(50f, 20f)));
        Assert.True(UserInput.ButtonWentDown(0));
        Touch touch = Assert.Single(UserInput.Touches.ToArray());
        Assert.Equal((0, TouchPhase.Began, new Vector2(10f, 20f), true), (touch.FingerId, touch.Phase, touch.Position, touch.IsMouse));

        Do();
        Assert.True(UserInput.ButtonWentUp(0));
        Assert.Equal(TouchPhase.Ended, UserInput.GetTouch(0).Phase);

        Do();
        Assert.Equal((0, new Vector2(50f, 20f)), (UserInput.TouchCount, UserInput.MousePosition));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ADragWithinOneFrameBeginsWhereThePressWas(bool isFinger)
    {
        Vector2 press = new(10f, 20f), later = new(60f, 20f);
        if (isFinger)
            Do(InputEvent.TouchBegan(7, press), InputEvent.TouchMoved(7, later));
        else
            Do(InputEvent.MouseMoved(press), InputEvent.MouseDown(0), InputEvent.MouseMoved(later));
        Assert.Equal((true, press, press), (UserInput.ButtonWentDown(0), UserInput.MousePosition, UserInput.GetTouch(0).Position));

        Do();
        Assert.Equal((later, later - press), (UserInput.MousePosition, UserInput.GetTouch(0).Movement));
    }

    [Theory]
    [InlineData(15f, 15, 2)]
    [InlineData(25f, 15, 1)] // too far away
    [InlineData(15f, 20, 1)] // too late
    public void QuickTapsAtOnePlaceAreCounted(float distance, int frames, int count)
    {
        Do(InputEvent.TouchBegan(7, new(10f, 20f)));
        Do(InputEvent.TouchEnded(7));
        for (int i = 2; i < frames; i++)
            Do();
        Do(InputEvent.TouchBegan(7, new(10f + distance, 20f)));
        Assert.Equal(count, UserInput.GetTouch(0).TapCount);
    }

    [Fact]
    public void AClickAfterAMovieHitsWhereTheMouseWentMeanwhile()
    {
        UserInput.Feed(InputEvent.MouseMoved(new(10f, 20f)));
        Assert.False(_world.Input.DropWaiting());
        Do(InputEvent.MouseDown(0));
        Assert.Equal(new Vector2(10f, 20f), UserInput.GetTouch(0).Position);
    }

    [Fact]
    public void AMessageOnTopOfEverythingTakesClicksAndKeys()
    {
        _world.System<RenderSystem>(); // which asks for what is drawn on top
        Do(InputEvent.KeyDown(KeyCode.W), InputEvent.MouseDown(0));
        Question question = new GameObject("question").AddComponent<Question>();
        Do();
        Do();
        Do();
        Assert.False(UserInput.IsHeld(KeyCode.W) || UserInput.IsButtonHeld(0));

        Do(InputEvent.MouseUp(0), InputEvent.MouseMoved(new(50f, Graphics.Device.Height - 20f)));
        Do(InputEvent.KeyDown(KeyCode.D), InputEvent.MouseDown(0));
        Assert.Equal((false, false, 0), (UserInput.IsHeld(KeyCode.D), UserInput.IsButtonHeld(0), UserInput.TouchCount));
        Do(InputEvent.KeyUp(KeyCode.D), InputEvent.MouseUp(0));
        Do();
        Assert.True(question.IsAnswered);

        question.GameObject.Destroy();
        Do();
        Do();
        Do(InputEvent.KeyDown(KeyCode.W), InputEvent.MouseDown(0));
        Assert.True(UserInput.IsHeld(KeyCode.W) && UserInput.IsButtonHeld(0));
        Assert.Equal(50f, UserInput.MousePosition.X);
    }

    [Fact]
    public void PressesOnAButtonOfTheImmediateInterfaceReachNothingBehindIt()
    {
        _world.System<RenderSystem>(); // which asks for what is drawn on top
        Choice choice = new GameObject("choice").AddComponent<Choice>();
        Vector2 onButton = new(50f, Graphics.Device.Height - 20f), beside = new(150f, Graphics.Device.Height - 20f);
        Do();
        Do(InputEvent.MouseMoved(onButton), InputEvent.MouseDown(0));
        Assert.Equal((false, 0), (UserInput.IsButtonHeld(0), UserInput.TouchCount));
        Do(InputEvent.MouseUp(0));
        Assert.True(choice.IsMade);
        Do(InputEvent.TouchBegan(7, onButton));
        Assert.Equal((false, 0), (UserInput.IsButtonHeld(0), UserInput.TouchCount));
        Do(InputEvent.TouchEnded(7));

        Do(InputEvent.KeyDown(KeyCode.W), InputEvent.MouseMoved(beside), InputEvent.MouseDown(0));
        Assert.True(UserInput.IsHeld(KeyCode.W) && UserInput.IsButtonHeld(0));
    }

    [Fact]
    public void FingersKeepTheirIdsAndTheFirstOneMovesThePointer()
    {
        Do(InputEvent.TouchBegan(700, new(1f, 1f)), InputEvent.TouchBegan(800, new(5f, 5f)));
        Assert.Equal([0, 1], Ids());
        Assert.True(UserInput.IsButtonHeld(0));

        Do(InputEvent.TouchEnded(700), InputEvent.TouchMoved(800, new(6f, 7f)));
        Assert.Equal(new(1f, 1f), UserInput.MousePosition);
        Assert.Equal((TouchPhase.Moved, new Vector2(1f, 2f)), (UserInput.GetTouch(1).Phase, UserInput.GetTouch(1).Movement));
        Assert.True(UserInput.ButtonWentUp(0));

        Do(InputEvent.TouchBegan(900, new(9f, 9f)));
        Assert.Equal([1, 0], Ids());
        Assert.Equal(TouchPhase.Stationary, UserInput.GetTouch(0).Phase);

        static int[] Ids() => [.. UserInput.Touches.ToArray().Select(touch => touch.FingerId)];
    }

    [Fact]
    public void AKeyTappedWithinOneFrameCountsAsHeldOnce()
    {
        Do(InputEvent.KeyDown(KeyCode.LeftShift), InputEvent.KeyDown(KeyCode.W), InputEvent.KeyUp(KeyCode.W));
        Assert.True(UserInput.WentDown(KeyCode.W) && UserInput.IsHeld(KeyCode.W) && UserInput.WentUp(KeyCode.W));
        Assert.Equal(1f, UserInput.GetAxis("Vertical"));
        Assert.Equal(new KeyStroke(KeyCode.W, KeyModifiers.Shift, ""), UserInput.KeyStrokes[1]);

        Do();
        Assert.False(UserInput.IsHeld(KeyCode.W));
        Assert.True(UserInput.IsHeld(KeyCode.LeftShift));
    }

    [Theory, InlineData(KeyCode.A, 2), InlineData(KeyCode.Return, 1), InlineData(KeyCode.Escape, 1)]
    public void HeldKeyTypesAgainUnlessItEndsTheInput(KeyCode key, int strokes)
    {
        Do(InputEvent.KeyDown(key), InputEvent.KeyDown(key, isRepeat: true));
        Assert.Equal(strokes, UserInput.KeyStrokes.Length);
    }

    [Theory, InlineData(KeyCode.LeftControl, "진"), InlineData(KeyCode.Home, "")]
    public void ShortcutKeepsTheWordThatItFinishes(KeyCode key, string typed)
    {
        Do(InputEvent.Composing("진"));
        Do(InputEvent.Composing(""), InputEvent.KeyDown(key));
        Assert.Equal((typed, ""), (UserInput.TypedText, UserInput.CompositionText));
        Do(InputEvent.KeyUp(key), InputEvent.Composing("진"));
        Do(InputEvent.Typed("진"), InputEvent.Composing(""), InputEvent.KeyDown(key)); // not every system drops it
        Assert.Equal("진", UserInput.TypedText);
    }

    [Theory, InlineData(KeyCode.Tab), InlineData(KeyCode.Return)]
    public void KeyThatSeemsToRepeatAfterAPauseIsPressedAnew(KeyCode key)
    {
        Do(InputEvent.KeyDown(key));
        _world.RunFrame(1f); // the longest delay that Windows offers
        Do(InputEvent.KeyDown(KeyCode.LeftShift), InputEvent.KeyDown(key, isRepeat: true)); // which doesn't end the repetition
        Assert.False(UserInput.WentDown(key));
        _world.RunFrame(2f);
        Do(InputEvent.KeyDown(key, isRepeat: true));
        Assert.True(UserInput.WentDown(key));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatIsTypedBehindATabOrAClickIsForTheNextField(bool isTab)
    {
        UserInput.IsTyping = true;
        Do(InputEvent.Typed("a"), isTab ? InputEvent.KeyDown(KeyCode.Tab) : InputEvent.MouseDown(0),
            InputEvent.KeyDown(KeyCode.B), InputEvent.Typed("b"), InputEvent.Composing("수"));
        Assert.Equal(("a", "", false), (UserInput.TypedText, UserInput.TakeComposition(), UserInput.EndsComposition));
        Do();
        Assert.Equal(("b", "수"), (UserInput.TypedText, UserInput.CompositionText));
    }

    [Fact]
    public void LosingTheFocusLetsGoOfEverything()
    {
        Do(InputEvent.KeyDown(KeyCode.A), InputEvent.MouseDown(0), InputEvent.MouseDown(1));
        Do(InputEvent.FocusLost());
        Assert.True(UserInput.WentUp(KeyCode.A) && UserInput.ButtonWentUp(1));
        Assert.Equal(TouchPhase.Cancelled, UserInput.GetTouch(0).Phase);
        Do();
        Assert.False(UserInput.IsHeld(KeyCode.A) || UserInput.IsButtonHeld(0) || UserInput.IsButtonHeld(1));
    }

    [Fact]
    public void TextAndWheelAddUpWithinAFrame()
    {
        Do(InputEvent.Typed("你"), InputEvent.Typed("好"), InputEvent.WheelTurned(new(0f, 1f)), InputEvent.WheelTurned(new(0f, 2f)));
        Assert.Equal(("你好", 0.3f), (UserInput.TypedText, MathF.Round(UserInput.GetAxis("Mouse ScrollWheel"), 3)));
        Do();
        Assert.Equal(("", 0f), (UserInput.TypedText, UserInput.GetAxis("Mouse ScrollWheel")));
    }

    [Fact]
    public void AClickReachesTheNearestColliderUnderThePointer()
    {
        GameObject camera = new("camera", typeof(Camera));
        _ = new GameObject("near", typeof(SphereCollider), typeof(Clickable));
        _ = new GameObject("far", typeof(SphereCollider), typeof(Clickable)) { Transform = { Position = new(0f, 0f, 10f) } };
        camera.Transform.Position = new(0f, 0f, -5f);
        Clickable.Calls.Clear();

        Do(InputEvent.MouseMoved(new(Screen.Width / 2, Screen.Height / 2)), InputEvent.MouseDown(0));
        Do(InputEvent.MouseMoved(Vector2.Zero), InputEvent.MouseUp(0));
        Do(InputEvent.MouseDown(0), InputEvent.MouseUp(0));
        Assert.Equal(["near over", "near down", "near left", "near up"], Clickable.Calls);
    }

    private sealed class Clickable : ScriptComponent
    {
        public static readonly List<string> Calls = [];

        public override void OnMouseEnter() => Calls.Add($"{Name} over");

        public override void OnMouseExit() => Calls.Add($"{Name} left");

        public override void OnMouseDown() => Calls.Add($"{Name} down");

        public override void OnMouseUp() => Calls.Add($"{Name} up");
    }

    private void Do(params InputEvent[] events)
    {
        foreach (InputEvent input in events)
            UserInput.Feed(input);
        _world.RunFrame(0.02f);
    }

    private sealed class Choice : ScriptComponent
    {
        public bool IsMade { get; private set; }

        public override void OnGui() => IsMade |= ImmediateGui.Button(new(0f, 0f, 100f, 40f), "This one");
    }

    private sealed class Question : ScriptComponent
    {
        public bool IsAnswered { get; private set; }

        public override void OnGui()
        {
            ImmediateGui.TakeInput();
            IsAnswered |= ImmediateGui.Button(new(0f, 0f, 100f, 40f), "Yes");
        }
    }
}
