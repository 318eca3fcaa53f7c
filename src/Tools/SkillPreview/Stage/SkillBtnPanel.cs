/*
 * Turns clicks on the buttons, wired once at start, and keys of the number pad, polled each frame,
 * into slot numbers for the main unit; while there is none, a press is ignored.
 */
using Client.Core;
using Client.Input;
using Engine.Input;
using Engine.UI.Controls;

namespace Tools.SkillPreview.Stage;

/// <summary>The buttons of the skills. The keys of the number pad do the same: 0 is the big button.</summary>
public sealed class SkillBtnPanel : ScriptComponent
{
    private const int ButtonCount = 5, KeyCount = 9;

    public override void OnStart()
    {
        for (int i = 0; i < ButtonCount; i++)
        {
            // The listeners would otherwise share the loop's i, which is 5 by the time of a click.
            int slot = i;
            CommonUtil.GetChildComponent(GameObject, out Button button, i == 0 ? "atkbtn" : $"skill_group/skill{i}");
            button.OnClick.AddListener(() => Cast(slot));
        }
    }

    public override void OnFrame()
    {
        for (int slot = 0; slot < KeyCount; slot++)
        {
            if (!TouchInput.GetKeyDown(KeyCode.Keypad0 + slot))
                continue;
            Cast(slot);
            return;
        }
    }

    private static void Cast(int slot) => SkillPlaySceneHelper.Instance.GetMainUnit()?.UseSkillSlot(slot);
}
