using Client.Input;
using Engine.UI;
using Engine.UI.Events;

namespace Client.Tests.Input;

public sealed class VirtualJoystickTests : IDisposable
{
    private readonly World _world = new();
    private readonly VirtualJoystick _stick;
    private readonly List<bool> _presses = [];

    public VirtualJoystickTests()
    {
        GameObject owner = new("stick", typeof(RectTransform));
        ((RectTransform)owner.Transform).SizeDelta = new(200f, 200f);
        _stick = owner.AddComponent<VirtualJoystick>();
        _stick.onPress.AddListener(_presses.Add);
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0.1f, 0f)]
    [InlineData(0.11f, 0.11f)]
    [InlineData(3f, 1f)]
    public void SmallDeflectionsDontCount(float deflection, float output)
    {
        _stick.SetAxis(new(0f, deflection));
        Assert.Equal(output, _stick.JoystickAxis.Y, 0.001f);
    }

    [Fact]
    public void AStickThatHidesLeavesItsIdlePicture()
    {
        _stick.JoystickGroup = (RectTransform)new GameObject("group", typeof(RectTransform)).Transform;
        _stick.JoystickBack = (RectTransform)new GameObject("idle", typeof(RectTransform)).Transform;
        _stick.IsAutoHide = true;
        PointerEventData finger = new(null);
        _stick.OnPointerDown(finger);
        Assert.Equal((true, false), (_stick.JoystickGroup.GameObject.ActiveSelf, _stick.JoystickBack.GameObject.ActiveSelf));
        _stick.OnPointerUp(finger);
        Assert.Equal((false, true), (_stick.JoystickGroup.GameObject.ActiveSelf, _stick.JoystickBack.GameObject.ActiveSelf));
    }

    [Fact]
    public void StickThatGoesWhileItIsHeldPointsNowhere()
    {
        List<Vector2> heard = [];
        _stick.onValueChange.AddListener(heard.Add);
        int ends = 0;
        _stick.GameObject.AddComponent<TouchJoystick>().onMoveEnd.AddListener(() => ends++);
        _stick.OnPointerDown(new(null) { Position = new(50f, 0f) });
        _world.RunFrame(0.02f);
        _stick.GameObject.SetActive(false);
        Assert.Equal(1, ends);
        Assert.Equal((false, default, default), (_stick.IsPressed, _stick.JoystickAxis, heard[^1]));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void StickThatStaysHeldWhileItIsOffFeelsWhetherItStillIs(bool isHeld)
    {
        PointerEventData finger = new(null) { Position = new(50f, 0f), PointerPress = _stick.GameObject };
        _stick.OnPointerDown(finger);
        _stick.ForceShow = true;
        _stick.GameObject.SetActive(false);
        if (!isHeld)
            finger.PointerPress = null;
        _stick.GameObject.SetActive(true);
        Assert.Equal(isHeld, _stick.IsPressed);
        _stick.OnPointerDown(finger);
        Assert.True(_stick.IsPressed);
    }

    [Fact]
    public void OneFingerHoldsItUntilItLetsGo()
    {
        PointerEventData first = new(null) { PointerId = 0, Position = new(50f, 0f) }, second = new(null) { PointerId = 1 };
        _stick.OnPointerDown(first);
        Assert.Equal(new Vector2(0.5f, 0f), _stick.JoystickAxis);
        _stick.OnPointerDown(second);
        _stick.OnPointerUp(second);
        first.Position = new(0f, -70f);
        _stick.OnDrag(first);
        Assert.Equal((true, new Vector2(0f, -1f)), (_stick.IsPressed, _stick.JoystickAxis));
        _stick.OnPointerUp(first);
        Assert.Equal([true, false], _presses);
        for (int i = 0; i < 9; i++)
            _world.RunFrame(0.1f); // slow frames don't let it swing
        Assert.Equal(default, _stick.JoystickAxis);
    }
}
