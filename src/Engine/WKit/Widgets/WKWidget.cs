using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Elements;
using Engine.UI.Surfaces;
using Engine.WKit.Panels;

namespace Engine.WKit.Widgets;

/// <summary>Something with a size that the nearest panel above it draws. The plain kind is an empty area.</summary>
[ForScripts]
public class WKWidget : WKRect
{
    private Color _color = Color.White;
    private int _width = 100, _height = 100;
    private bool _isShapeOutdated = true;

    /// <summary>Widgets with higher numbers cover others of their panel; of equal ones the later in the tree covers.</summary>
    [Saved]
    public int Depth
    {
        get;
        set
        {
            if (field == value)
                return;
            WidgetDepths.Move(this, field, value);
            field = value;
            Panel?.MarkOrderChanged();
        }
    }

    /// <summary>The point of the widget that stands at the object's place.</summary>
    [Saved]
    public WKPivot Pivot { get; set => Set(ref field, value); } = WKPivot.Center;

    [Saved]
    public int Width
    {
        get
        {
            FitSize();
            return _width;
        }
        set => Resize(value, _height);
    }

    [Saved]
    public int Height
    {
        get
        {
            FitSize();
            return _height;
        }
        set => Resize(_width, value);
    }

    [Saved]
    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _isShapeOutdated |= _color.WithAlpha(1f) != value.WithAlpha(1f);
            _color = value;
            Shape.Tint = Color.White.WithAlpha(value.A);
        }
    }

    public float Alpha
    {
        get => _color.A;
        set => Color = _color.WithAlpha(value);
    }

    /// <summary>None: the toolkit's own.</summary>
    [Saved]
    public virtual Material? Material
    {
        get => field.IfExists();
        set => Set(ref field, value);
    }

    /// <summary>What the widget shows; none for one that only fills space.</summary>
    public virtual Texture? MainTexture => null;

    /// <summary>The panel that the widget belongs to: the nearest one on its object or above.</summary>
    public WKPanel? Panel => IsInPanel ? GetComponentInParent<WKPanel>() : null;

    /// <summary>The scene object that the widget carries, for kinds that show one.</summary>
    /// <exception cref="NotImplementedException">This kind carries none and is given one.</exception>
    public virtual GameObject? modelSceneObject
    {
        get => null;
        set => throw new NotImplementedException($"{GetType().Name} has no modelSceneObject setter");
    }

    /// <exception cref="NotImplementedException">This kind carries no scene object.</exception>
    public virtual bool IsLayerChanglable => throw new NotImplementedException($"{GetType().Name} has no IsLayerChanglable getter");

    public override Rect LocalRect
    {
        get
        {
            Vector2 size = new(Width, Height);
            return new(-size * Pivot.ToFraction(), size);
        }
    }

    /// <summary>What the panel draws; the colours of its mesh know nothing of the widget's alpha.</summary>
    internal DrawnShape Shape { get; } = new();

    /// <summary>Holds the alpha of <see cref="MainTexture"/>, if that is a texture of its own.</summary>
    internal virtual Texture? AlphaTexture => null;

    /// <summary>In the drawing order of all widgets; higher ones cover lower ones.</summary>
    internal int DrawIndex { get; set; }

    internal bool IsInPanel { get; private set; }

    public override void OnEnable()
    {
        base.OnEnable();
        JoinPanel();
    }

    public override void OnDisable()
    {
        LeavePanel();
        base.OnDisable();
    }

    public override void OnStart()
    {
        base.OnStart();
        JoinPanel();
    }

    /// <summary>Has the nearest panel above draw the widget; harmless when it does so already.</summary>
    public void JoinPanel()
    {
        if (IsInPanel || !IsActiveAndEnabled)
            return;
        IsInPanel = true;
        Panel?.MarkOrderChanged();
    }

    /// <summary>Takes the widget out of its panel until it joins one again.</summary>
    public void LeavePanel()
    {
        Panel?.MarkOrderChanged();
        IsInPanel = false;
    }

    /// <summary>Has the widget drawn anew. One that has left its panel joins again if there is something to see.</summary>
    public void MarkChanged()
    {
        _isShapeOutdated = true;
        if (!IsInPanel && Alpha > 0f && (Shape.Mesh.VertexCount > 0 || modelSceneObject.Exists()))
            JoinPanel();
    }

    /// <summary>The box around the widget in the space of another object; in its own without one.</summary>
    public Bounds BoundsRelativeTo(Transform? other)
    {
        Rect rect = LocalRect;
        Bounds own = new(new(rect.Center, 0f), new(rect.Size, 0f));
        return other is null ? own : own.Transform(Transform.LocalToWorld * other.WorldToLocal);
    }

    /// <summary>Adds what the widget shows, in its own space, without its alpha. Runs when something has changed.</summary>
    protected virtual void Fill(UIMesh mesh) { }

    /// <summary>Brings what is drawn up to date.</summary>
    /// <param name="hasMoved">Whether the drawing order of the panel has changed.</param>
    internal void RefreshShape(bool hasMoved)
    {
        if (_isShapeOutdated)
        {
            FitSize();
            _isShapeOutdated = false;
            Shape.Mesh.Clear();
            Fill(Shape.Mesh);
            Shape.NoteNewMesh();
        }
        else if (!hasMoved)
            return;
        Texture? texture = MainTexture, alpha = AlphaTexture;
        Material standard = alpha is null ? Graphic.DefaultMaterial : Graphic.SplitAlphaMaterial;
        Shape.Look = texture is null ? default : new(Material ?? standard, texture, alpha);
    }

    /// <summary>The size of a kind that follows its contents.</summary>
    private protected virtual (int Width, int Height) Fit(int width, int height) => (width, height);

    /// <summary>Changes something that the mesh shows.</summary>
    private protected void Set<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            MarkChanged();
    }

    private protected override void Place(Rect rect)
    {
        Vector2 min = new(Whole(rect.XMin), Whole(rect.YMin)), max = new(Whole(rect.XMax), Whole(rect.YMax));
        SetSize((int)(max.X - min.X), (int)(max.Y - min.Y));
        Transform.LocalPosition = new(min + (max - min) * Pivot.ToFraction(), Transform.LocalPosition.Z);
    }

    /// <summary>Changes the size without a word to the anchors.</summary>
    private protected void SetSize(int width, int height)
    {
        if (width == _width && height == _height)
            return;
        (_width, _height) = (Math.Max(width, 0), Math.Max(height, 0));
        MarkChanged();
    }

    private void FitSize()
    {
        (int width, int height) = Fit(_width, _height);
        SetSize(width, height);
    }

    private void Resize(int width, int height)
    {
        if (!IsActiveAndEnabled)
        {
            SetSize(width, height);
            return;
        }
        Rect old = OuterRect;
        SetSize(width, height);
        MoveAnchors(old);
    }
}
