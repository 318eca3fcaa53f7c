using Client.Lua;
using Engine.UI.Controls;

namespace Client.UI.Barrage;

/// <summary>Tells the scripts when players begin and end typing into a field, since a keyboard on the screen covers half of it.</summary>
public sealed class MobileInputCheck : ScriptComponent
{
    public InputField? m_input;

    private bool? _isTyping;

    public override void OnFrame()
    {
        if (!m_input.Exists() || _isTyping == m_input.IsFocused)
            return;
        _isTyping = m_input.IsFocused;
        if (m_input.IsFocused)
            OnEnterPopUp();
        else
            OnFinish();
    }

    /// <remarks>A panel may close in the middle of a text.</remarks>
    public override void OnDisable()
    {
        if (_isTyping != true)
            return;
        _isTyping = false;
        OnFinish();
    }

    public void OnEnterPopUp() => ScriptFunction.Call("BarrageInputPop");

    public void OnFinish() => ScriptFunction.Call("BarrageInputHide");
}
