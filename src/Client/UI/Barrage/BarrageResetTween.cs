using Client.UI.Motion;
using Engine.UI;

namespace Client.UI.Barrage;

/// <summary>Sends a comment that has left the screen back to where it began.</summary>
public sealed class BarrageResetTween : UIComponent
{
    private const float LeftOfScreen = -1950f;

    public override void OnFrame()
    {
        if (RectTransform.AnchoredPosition.X > LeftOfScreen)
            return;
        if (GetComponent<EUITweenPosition>() is { } tween)
        {
            tween.PlayReverse();
            tween.Enabled = false;
        }
        RectTransform.AnchoredPosition = Vector2.Zero;
    }
}
