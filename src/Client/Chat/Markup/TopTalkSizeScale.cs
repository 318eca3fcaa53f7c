using Engine.UI;

namespace Client.Chat.Markup;

/// <summary>On the text of a talk bubble: fits the background, which is the text's parent, to its height.</summary>
[Requires(typeof(RectTransform))]
public sealed class TopTalkSizeScale : ScriptComponent
{
    private const float Width = 280, LineHeight = 19, SingleLine = 50, MoreForALine = 20;
    private const int MostLines = 4;

    public override void OnFrame()
    {
        float lines = MathF.Max(MathF.Ceiling(((RectTransform)Transform).SizeDelta.Y / LineHeight), 1);
        if (lines <= MostLines && Transform.Parent is RectTransform background)
            background.SizeDelta = new(Width, SingleLine + (lines - 1) * MoreForALine);
    }
}
