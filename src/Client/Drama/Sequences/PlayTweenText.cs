/*
 * Drives a caption as an action of a cutscene. Trigger sets up the layer, bars, font and text and
 * resets the letter count; UpdateTime then adds letters if they come one by one; End completes the
 * text and hides the parent unless another caption follows. UpdateTime and End rely on the
 * m_content that Trigger has translated.
 */
using Client.Core;
using Client.UI.Texts;
using Engine.Rendering.Views;
using Engine.Sequences;
using Engine.UI;
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.WKit.Tweens;

namespace Client.Drama.Sequences;

/// <summary>Shows a caption between dark bars, at once or letter by letter.</summary>
public sealed class PlayTweenText : CutsceneAction
{
    /// <summary>Holds the bars, the caption and, in its child "Camera", what shows them.</summary>
    public GameObject? m_movieParent;

    public RectTransform? m_topMask;
    public RectTransform? m_bottomMask;

    // Anchored heights of the bars.
    public float m_topY;
    public float m_bottomY;

    public Text? m_movieText;
    public string m_content = "";
    public Font? m_textFont;
    public Color m_textColor = Color.White;
    public int m_textSize = 26;

    // Anchored place of the caption.
    public float m_textX;
    public float m_textY = 130f;

    public bool m_openOneByOne;

    /// <summary>Seconds for each letter.</summary>
    public float m_wordDeltaTime = 0.1f;

    /// <summary>Played from its beginning with the caption.</summary>
    public WKTweener? m_tweener;

    /// <summary>The caption that follows and needs the same bars.</summary>
    public PlayTweenText? m_next;

    /// <summary>Emptied at the beginning.</summary>
    public List<Text> m_clearTexts = [];

    private float _lastLetterTime;
    private int _letterCount;

    public override void Trigger()
    {
        if (!m_movieParent.Exists() || !m_topMask.Exists() || !m_bottomMask.Exists() || !m_movieText.Exists())
        {
            Log.Error("Tween动画文字功能无法使用，请确保功能所需对象都已经存在", this);
            return;
        }
        foreach (Text text in m_clearTexts)
            text.IfExists()?.Content = "";
        // Stored back in the field because UpdateTime cuts its prefixes from it and End shows it
        // whole.
        m_content = Translation.Of(m_content);
        m_movieParent.Layer = GameLayers.UICg;
        CommonUtil.FindChild<Camera>(m_movieParent, "Camera")?.CullingMask = Layers.MaskOf(GameLayers.UICg);
        m_topMask.AnchoredPosition = new(0f, m_topY);
        m_bottomMask.AnchoredPosition = new(0f, m_bottomY);
        m_movieText.Content = m_openOneByOne ? "" : m_content;
        (m_movieText.Font, m_movieText.FontSize, m_movieText.Color) = (m_textFont, m_textSize, m_textColor);
        m_movieText.RectTransform.AnchoredPosition = new(m_textX, m_textY);
        m_movieParent.SetActive(true);
        if (m_tweener.Exists())
        {
            m_tweener.ResetToBeginning();
            m_tweener.PlayForward();
        }
        (_lastLetterTime, _letterCount) = (0f, 0);
    }

    public override void UpdateTime(float time, float frameTime)
    {
        // At most one letter comes per call, and the wait restarts at the time of that call. With
        // 0.1 seconds per letter and calls every 0.06, letters appear at 0.12 and 0.24.
        if (!m_openOneByOne || !m_movieText.Exists() || time <= _lastLetterTime + m_wordDeltaTime || _letterCount >= m_content.Length)
            return;
        _lastLetterTime = time;
        // A character outside the basic plane takes two chars; stepping by one would show half of
        // it for a while.
        _letterCount += char.IsSurrogatePair(m_content, _letterCount) ? 2 : 1;
        m_movieText.Content = m_content[.._letterCount];
    }

    public override void End()
    {
        m_movieText.IfExists()?.Content = m_content;
        // The bars stay only if a next caption exists and the cutscene isn't stopped. Without a
        // parent cutscene the pattern also holds, so the bars stay then too.
        bool isFollowed = this.Exists() && m_next.Exists() && GetComponentInParent<Cutscene>() is not { IsPlaying: false };
        if (!isFollowed && m_movieParent.Exists())
            m_movieParent.SetActive(false);
    }
}
