using Client.App;
using Client.Tests.Lua;
using Engine.Input;
using Engine.Rendering;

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

    [Theory, InlineData(true), InlineData(false)]
    public void BackKeyOpensTheQuestionAndClosesItAgain(bool hasScripts)
    {
        using World world = new();
        world.System<RenderSystem>(); // which asks for what is drawn on top
        using ScriptHost scripts = new();
        if (hasScripts) // else the game hasn't started yet
            scripts.Run("function OnReturnFunction(isDown) if isDown then GameObject.Find('quit'):GetComponent('ShowQuitTips'):ShowQuitHint() end end");
        new GameObject("quit").AddComponent<ShowQuitTips>();
        foreach (bool isOpen in new[] { true, false, true })
        {
            UserInput.Feed(InputEvent.KeyDown(KeyCode.Escape));
            for (int i = 0; i < 3; i++)
                world.RunFrame(0.02f);
            UserInput.Feed(InputEvent.KeyUp(KeyCode.Escape));
            world.RunFrame(0.02f);
            Assert.Equal(isOpen, GameObject.Find("MessagePanel").Exists());
        }
    }
}
