/*
 * Fetches the model's actions and blend settings once at the start, then draws a column of buttons
 * from the settings in each GUI pass; a click plays that button's animation.
 */
using Engine.UI.Immediate;

namespace Client.Actors.Looks;

/// <summary>For trying out cross-fades: a button for each animation that has one.</summary>
[ForScripts]
public sealed class AnimationBlendAdjust : ScriptComponent
{
    private const float ButtonHeight = 60f;

    private ActionComponent? _actions;
    private AnimationBlendSetting? _blends;

    public override void OnStart()
    {
        _actions = GetComponent<ActionComponent>();
        _blends = GetComponent<AnimationBlendSetting>();
    }

    public override void OnGui()
    {
        if (!_blends.Exists() || _blends.setting is null)
            return;
        for (int i = 0; i < _blends.setting.Count; i++)
        {
            // The blend time is looked up by name, so a second entry for the same animation plays
            // with the first one's value.
            AnimationBlendData blend = _blends.setting[i];
            if (ImmediateGui.Button(new(0f, i * ButtonHeight, 300f, ButtonHeight), blend.animName) && _actions.Exists())
                _actions.PlayAnimationWithBlend(blend.animName, _blends.GetBlendValueByName(blend.animName), start: 0f, ended: null, layerWeight: 0f);
        }
    }
}
