using Engine.UI;

namespace Client.UI.Hud;

/// <summary>Shows combat texts on a canvas where an actor was hit last. All kinds of them find their settings here.</summary>
[ForScripts]
public sealed class EUIPateTextComponent : OverheadTexts<HUDText5>
{
    /// <summary>What all floating texts of the canvases are copies of.</summary>
    public static GameObject? hudTextPrefab { get => Running.Template; set => Running.Template = value; }

    private Transform? _hurtPoint;
    private Vector3 _position;

    private protected override HudHolders<HUDText5> MakeHolders() => new("HUDText4", typeof(RectTransform));

    protected override Vector3 Position => _position;

    protected override bool ShowsBeyondScreen => true;

    public override void OnCreate()
    {
        GUIRoot.GetEUIRoot();
        if (Transform.ChildCount > 0)
            _hurtPoint = Transform.GetChild(0).Find("hurt_point");
    }

    internal void SetHudTextString3(in CombatText text)
    {
        if (hudRoot.Exists() && hudRoot is not RectTransform)
            Log.Error("hudRoot必须挂在UI上", this);
        Borrow()?.Add(text);
        _position = _hurtPoint.Exists() ? _hurtPoint.Position : Transform.Position + delatPos;
    }
}
