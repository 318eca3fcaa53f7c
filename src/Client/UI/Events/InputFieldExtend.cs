using Client.Lua;
using Client.Script;
using Engine.UI.Controls;

namespace Client.UI.Events;

/// <summary>Tells a script what the player has entered, once.</summary>
public sealed class InputFieldExtend : ScriptComponent
{
    /// <summary>The one on its object when none is set.</summary>
    public InputField? inputField;

    private LuaFunctionRef? _commitCallback;

    /// <summary>Names the function that gets the input field and its text when the player has finished.</summary>
    public void RegisterCommitCallback(LuaFunctionRef? callback)
    {
        _commitCallback?.Release();
        _commitCallback = callback;
    }

    public override void OnCreate()
    {
        if (!inputField.Exists())
            inputField = GetComponent<InputField>();
    }

    public override void OnStart()
    {
        if (inputField.Exists())
            inputField.OnEndEdit.AddListener(OnSubmit);
    }

    public void OnSubmit(string text)
    {
        LuaFunctionRef? callback = _commitCallback;
        _commitCallback = null; // the function may name the next one
        callback?.CallOnce(L =>
        {
            LuaHelper.PushObject(L, inputField);
            LuaNativeApi.PushString(L, text);
            return 2;
        });
    }

    /// <remarks>Whoever else listens to the field is taken off it too.</remarks>
    public override void OnDestroy()
    {
        if (inputField.Exists())
            inputField.OnEndEdit.RemoveAllListeners();
    }

    protected override void ReleaseResources()
    {
        _commitCallback?.Release();
        base.ReleaseResources();
    }
}
