using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.Scene.Saving;
using Engine.WKit.Events;
using Engine.WKit.Tweens;
using Engine.WKit.Widgets;

namespace Engine.WKit.Html;

/// <summary>Colours objects while the pointer is over this control or presses it.</summary>
[ForScripts]
public sealed class UIButtonColorExt : ScriptComponent
{
    /// <summary>What gets the colours; this object itself when nothing is named.</summary>
    public List<GameObject> tweenTargets = [];

    public Color hover = new(0.88f, 0.78f, 0.59f);

    public Color pressed = new(0.72f, 0.64f, 0.48f);

    /// <summary>Seconds from one colour to the next.</summary>
    public float duration = 0.2f;

    private Color _defaultColor;
    private bool _isInitialized, _isHighlighted;

    [Saved]
    private Color? _covered; // the default colour, while the targets have another one

    /// <summary>The colour while nobody points at the control: at first the one that the object has.</summary>
    public Color defaultColor
    {
        get
        {
            Initialize();
            return _defaultColor;
        }
        set
        {
            Initialize();
            _defaultColor = value;
        }
    }

    /// <remarks>Nobody points at the copy of a control that is in use.</remarks>
    public override void OnCreate()
    {
        if (_covered is { } color)
            GiveBack(color);
    }

    public override void OnStart() => Initialize();

    public override void OnEnable()
    {
        if (_isInitialized && _isHighlighted)
            OnHover(WKEventCamera.IsHighlighted(GameObject));
    }

    public override void OnDisable()
    {
        if (_isInitialized)
            GiveBack(_defaultColor);
    }

    public void OnHover(bool isOver)
    {
        if (!CanShow())
            return;
        Show(isOver ? hover : _defaultColor);
        _isHighlighted = isOver;
    }

    public void OnPress(bool isPressed)
    {
        if (!CanShow())
            return;
        Show(isPressed ? pressed : WKEventCamera.IsHighlighted(GameObject) ? hover : _defaultColor);
    }

    /// <summary>Whether this is switched on; it switches itself off when it finds nothing to color.</summary>
    private bool CanShow()
    {
        if (Enabled)
            Initialize();
        return Enabled;
    }

    private void Initialize()
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        if (tweenTargets.Count == 0)
            tweenTargets.Add(GameObject);
        if (GetComponent<WKWidget>() is { } widget)
            _defaultColor = widget.Color;
        else if (GetComponent<Renderer>() is { Material: { } material })
            _defaultColor = material.Color;
        else if (GetComponent<Light>() is { } light)
            _defaultColor = light.Color;
        else
        {
            Log.Warning(GameObject.ScenePath + " has nothing for UIButtonColor to color", this);
            Enabled = false;
        }
    }

    private void Show(Color color)
    {
        _covered = color == _defaultColor ? null : _defaultColor;
        foreach (GameObject target in Targets())
            WKTweenColor.Begin(target, duration, color);
    }

    private void GiveBack(Color color)
    {
        _covered = null;
        foreach (GameObject target in Targets())
        {
            if (target.GetComponent<WKTweenColor>() is not { } tween)
                continue;
            tween.value = color;
            tween.Enabled = false;
        }
    }

    /// <summary>The targets that still exist; the others are dropped.</summary>
    private List<GameObject> Targets()
    {
        tweenTargets.RemoveAll(target => !target.Exists());
        return tweenTargets;
    }
}
