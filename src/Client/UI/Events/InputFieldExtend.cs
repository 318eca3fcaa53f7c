using Client.Lua;
using Engine.UI.Controls;

namespace Client.UI.Events;

/// <summary>Tells a script what the player has entered, once.</summary>
[ForScripts]
public sealed class InputFieldExtend : ScriptComponent
{
    /// <summary>The one on its object when none is set.</summary>
    public InputField? inputField;

    private LuaFunctionRef? _commitCallback;

    /// <summary>Names the function that gets the input field and its text when the player has finished.</summary>
    public void RegisterCommitCallback(LuaFunctionRef? callback) => this.Hold(ref _commitCallback, callback);

    public override void OnCreate() => inputField = inputField.IfExists() ?? GetComponent<InputField>();

    public override void OnStart() => inputField.IfExists()?.OnEndEdit.AddListener(OnSubmit);

    public void OnSubmit(string text) => this.CallHeldOnce(ref _commitCallback, inputField, text);

    /// <remarks>Whoever else listens to the field is taken off it too.</remarks>
    public override void OnDestroy() => inputField.IfExists()?.OnEndEdit.RemoveAllListeners();
}
