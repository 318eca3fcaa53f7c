using Client.App;
using Client.Tests.Lua;
using Engine.Input;

namespace Client.Tests.App;

public sealed class ShowQuitTipsTests
{
    [Theory]
    [InlineData("down|up", "down up ")]
    [InlineData("down up", "down up ")]
    [InlineData("down|up down|up", "down up down up ")]
    public void BackKeyReachesTheScriptsHoweverQuickItIs(string frames, string expected)
    {
        using World world = new();
        using ScriptHost scripts = new();
        scripts.Run("calls = '' function OnReturnFunction(isDown) calls = calls .. (isDown and 'down ' or 'up ') end");
        new GameObject("quit").AddComponent<ShowQuitTips>();
        foreach (string frame in frames.Split('|'))
        {
            foreach (string what in frame.Split(' '))
                UserInput.Feed(what == "down" ? InputEvent.KeyDown(KeyCode.Escape) : InputEvent.KeyUp(KeyCode.Escape));
            world.RunFrame(0.02f);
        }
        Assert.Equal(expected, scripts.Run("return calls"));
    }
}
