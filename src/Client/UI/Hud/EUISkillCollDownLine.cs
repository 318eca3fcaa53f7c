using Client.Lua;
using Engine.UI.Elements;

namespace Client.UI.Hud;

/// <summary>Counts some seconds down by itself and turns its object like the hand of a clock.</summary>
[ForScripts]
public sealed class EUISkillCollDownLine : ScriptComponent
{
    private float _total, _remaining;
    private LuaFunctionRef? _ended;
    private Text? _label;

    /// <summary>Starts the countdown of an object.</summary>
    /// <param name="target">Its hand.</param>
    /// <param name="label">Shows the seconds.</param>
    /// <param name="remaining">Seconds.</param>
    /// <param name="total">Seconds of a whole turn.</param>
    /// <param name="ended">Called at the end.</param>
    public static void Play(GameObject target, Text? label, float remaining, float total, LuaFunctionRef? ended)
    {
        if (!target.Exists())
        {
            ended?.Release();
            return;
        }
        EUISkillCollDownLine line = target.GetOrAddComponent<EUISkillCollDownLine>();
        line.Hold(ref line._ended, ended);
        (line._label, line._remaining, line._total) = (label, remaining, total);
        target.SetActive(true);
    }

    /// <summary>Ends the countdown of an object without a word, and hides the object.</summary>
    public static void Stop(GameObject target)
    {
        if (!target.Exists())
            return;
        if (target.GetComponent<EUISkillCollDownLine>() is { } line)
        {
            SecondsText.Clear(line._label);
            line._remaining = 0f;
            line.Hold(ref line._ended, null);
        }
        target.SetActive(false);
    }

    public override void OnDisable() => _remaining = 0f;

    public override void OnFrame()
    {
        if (_remaining <= 0f)
        {
            End();
            return;
        }
        SecondsText.Show(_label, _remaining, MathF.Round(_remaining));
        Transform.LocalRotation = Rotations.FromEuler(0f, 0f, 360f * Scalar.Clamp01(_remaining / _total));
        _remaining -= Clock.FrameTime;
    }

    private void End()
    {
        GameObject.SetActive(false);
        SecondsText.Clear(_label);
        this.CallHeldOnce(ref _ended); // which may start the countdown anew
    }
}
