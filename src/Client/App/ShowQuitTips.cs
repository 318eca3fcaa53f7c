using Client.Input;
using Client.Lua;
using Client.UI;
using Engine.Input;

namespace Client.App;

/// <summary>Tells the scripts of the device's back key, and asks the player whether to quit when they want it.</summary>
public sealed class ShowQuitTips : ScriptComponent
{
    private MessagePanel? _prompt;

    public override void OnFrame()
    {
        if (_prompt?.Answer == 1)
            EntryPoint.ExitGame();
        if (TouchInput.GetKeyUp(KeyCode.Escape))
            ScriptFunction.Call("OnReturnFunction", false);
        else if (TouchInput.GetKeyDown(KeyCode.Escape))
            ScriptFunction.Call("OnReturnFunction", true);
    }

    public void ShowQuitHint()
    {
        if (!_prompt.Exists())
            _prompt = MessagePanel.Show("Leave the game?", "", "Stay", "Leave");
    }
}
