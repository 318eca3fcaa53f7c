using Client.Input;
using Client.Lua;
using Client.UI;
using Engine.Input;

namespace Client.App;

/// <summary>Tells the scripts of the device's back key, and asks the player whether to quit when they want it.</summary>
[ForScripts]
public sealed class ShowQuitTips : ScriptComponent
{
    private MessagePanel? _prompt;
    private bool _isDown; // as the scripts know it

    public override void OnFrame()
    {
        if (_prompt?.Answer == 1)
            EntryPoint.ExitGame();
        bool wentUp = TouchInput.GetKeyUp(KeyCode.Escape), wasDown = _isDown;
        if (wentUp && wasDown)
            NotifyReturnKey(false);
        if (TouchInput.GetKeyDown(KeyCode.Escape))
            NotifyReturnKey(true);
        if (wentUp && !wasDown) // pressed and let go within this frame
            NotifyReturnKey(false);
    }

    /// <param name="reason">Why he might want to, in his language.</param>
    public void ShowQuitHint(string reason = "")
    {
        if (_prompt.Exists())
        {
            if (reason.Length == 0)
                return;
            _prompt.GameObject.Destroy(); // that one doesn't say it
        }
        _prompt = MessagePanel.Show("Leave the game?", reason, "Stay", "Leave");
        _prompt.EscapeButton = 0;
    }

    private void NotifyReturnKey(bool down)
    {
        _isDown = down;
        if (ScriptFunction.Exists("OnReturnFunction"))
            ScriptFunction.Call("OnReturnFunction", down);
        else if (down) // the game hasn't started yet: whoever waits for an update may want to leave
            ShowQuitHint();
    }
}
