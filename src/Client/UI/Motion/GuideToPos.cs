using System.Collections;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Motion;

/// <summary>Lays its element, a frame that shows players where to look, exactly over another.</summary>
[ForScripts]
public sealed class GuideToPos : UIComponent
{
    private bool _follows, _isWaiting, _checksPreferredSize;
    private GameObject? _target;

    /// <param name="target">The element to cover; none changes nothing.</param>
    /// <param name="follow">Whether the frame stays with it, or is placed once after the next layout.</param>
    public void SetTarget(GameObject? target, bool follow)
    {
        if (!target.Exists())
            return;
        DelTarget();
        (_target, _follows, _isWaiting) = (target, follow, !follow);
        if (_isWaiting && IsActive)
            StartRoutine(PlaceOnce());
    }

    public void DelTarget()
    {
        StopAllRoutines();
        (_target, _follows, _isWaiting) = (null, false, false);
    }

    /// <summary>Whether the frame has room for all that the target would like to show.</summary>
    public void SetCheckPreferredSize(bool check) => _checksPreferredSize = check;

    public override void OnEnable()
    {
        if (_isWaiting) // it was hidden meanwhile
            StartRoutine(PlaceOnce());
    }

    /// <remarks>After everything that moves elements.</remarks>
    public override void OnLateFrame()
    {
        if (_follows)
            Place();
    }

    private IEnumerator PlaceOnce()
    {
        yield return null;
        yield return Wait.FrameEnd;
        _isWaiting = false;
        Place();
    }

    private void Place()
    {
        if (!_target.Exists() || _target.Transform is not RectTransform target)
            return;
        Vector2 size = target.Rect.Size;
        if (_checksPreferredSize && target.GetComponent<ILayoutElement>() is not null)
            size = Vector2.Max(size, new(LayoutSizes.Preferred(target, 0), LayoutSizes.Preferred(target, 1)));
        (RectTransform.Position, RectTransform.Rotation) = (target.Position, target.Rotation);
        RectTransform.LocalScale = target.LossyScale / MathF.Max(GUIRoot.GetEUIRootObj1().Transform.LossyScale.X, 1e-6f);
        RectTransform.Pivot = target.Pivot;
        RectTransform.SetSize(0, size.X);
        RectTransform.SetSize(1, size.Y);
    }
}
