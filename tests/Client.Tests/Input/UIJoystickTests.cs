using Client.Input;
using Client.Tests.Lua;

namespace Client.Tests.Input;

public sealed class UIJoystickTests
{
    [Fact]
    public void ScriptsHearHowLongItIsHeld()
    {
        using World world = new();
        using ScriptHost scripts = new();
        scripts.Run("heard = '' function OnJoystickPress(isHeld) heard = heard .. (isHeld and 'held ' or 'free ') end");
        UIJoystick stick = new GameObject("stick").AddComponent<UIJoystick>();
        stick.OnPress(true);
        for (int i = 0; i < 4; i++)
            world.RunFrame(0.26f);
        stick.OnPress(false);
        stick.OnPress(true);
        stick.Disable();
        Assert.Equal("held held held free held free ", scripts.Run("return heard"));
        Assert.False(stick.IsPressed);
    }
}
