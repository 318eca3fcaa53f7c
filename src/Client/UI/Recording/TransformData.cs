using Engine.UI;

namespace Client.UI.Recording;

/// <summary>How an interface element lay at some time.</summary>
public sealed class TransformData
{
    public Vector3 anchoredPosition;
    public Quaternion localRotation = Quaternion.Identity;
    public Vector3 localScale = Vector3.One;
    public Vector2 anchorMin, anchorMax, pivot, sizeDelta, offsetMin, offsetMax;
    public bool active;
    public RectTransform? rtr;

    public TransformData() { }

    public TransformData(RectTransform rect)
    {
        rtr = rect;
        active = rect.GameObject.ActiveSelf;
        anchoredPosition = new(rect.AnchoredPosition, 0f);
        (localRotation, localScale) = (rect.LocalRotation, rect.LocalScale);
        (anchorMin, anchorMax, pivot, sizeDelta) = (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta);
        (offsetMin, offsetMax) = (rect.OffsetMin, rect.OffsetMax);
    }

    /// <summary>Puts the element back; where its offsets and its size disagree, the offsets count.</summary>
    public void Restore()
    {
        if (!rtr.Exists())
            return;
        rtr.GameObject.SetActive(active);
        rtr.AnchoredPosition = new(anchoredPosition.X, anchoredPosition.Y);
        (rtr.LocalRotation, rtr.LocalScale) = (localRotation, localScale);
        (rtr.AnchorMin, rtr.AnchorMax, rtr.Pivot, rtr.SizeDelta) = (anchorMin, anchorMax, pivot, sizeDelta);
        (rtr.OffsetMin, rtr.OffsetMax) = (offsetMin, offsetMax);
    }
}
