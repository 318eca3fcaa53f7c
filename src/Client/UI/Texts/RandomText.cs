using Engine.UI.Elements;

namespace Client.UI.Texts;

/// <summary>A digit that rolls for a while and then stands still.</summary>
public sealed class RandomText : ScriptComponent
{
    /// <summary>The digit at the end, drawn anew at the start.</summary>
    public int defaultValue;

    public Text? m_text;

    /// <summary>Whether it is the first digit of a number, which is no 0.</summary>
    public bool m_isFirst;

    /// <summary>About how long it rolls: six tenths of these seconds.</summary>
    public float m_updateTime = 4f;

    private bool _isRolling;

    public override void OnStart()
    {
        m_updateTime *= 0.6f;
        defaultValue = GameRandom.Range(m_isFirst ? 1 : 0, 10);
        Show("");
        _isRolling = true;
    }

    public override void OnFrame()
    {
        if (!_isRolling)
            return;
        m_updateTime -= Clock.FrameTime;
        _isRolling = m_updateTime > 0f;
        Show((_isRolling ? GameRandom.Range(1, 9) : defaultValue).ToString());
    }

    private void Show(string digit) => m_text.IfExists()?.Content = digit;
}
