using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.Scene.Saving;
using Engine.UI.Canvases;
using Engine.UI.Surfaces;

namespace Engine.UI.Elements;

/// <summary>Anything that is drawn on a canvas: a colour, a material, a texture, and a mesh that is rebuilt when it changes.</summary>
[ForScripts]
public abstract class Graphic : UIComponent
{
    private static readonly List<MeshEffect> Effects = [];

    private Material? _material;
    private Canvas? _canvas;
    private bool _areVerticesDirty = true, _isMaterialDirty = true;

    /// <summary>The material of graphics that have none of their own.</summary>
    public static Material DefaultMaterial => BuiltInMaterials.Graphic;

    /// <summary>The material of graphics whose alpha is a texture of its own.</summary>
    public static Material SplitAlphaMaterial => BuiltInMaterials.SplitAlphaGraphic;

    [Saved]
    public virtual Color Color { get; set => SetShape(ref field, value); } = Color.White;

    /// <summary>The material in use; setting none goes back to the default one.</summary>
    [Saved]
    public virtual Material? Material
    {
        get => _material.Exists() ? _material : BaseMaterial;
        set
        {
            // What was read here and is given back, as by a clone, shouldn't hold the graphic to it.
            Material? own = value == DefaultMaterial || value == SplitAlphaMaterial ? null : value;
            if (_material == own)
                return;
            _material = own;
            SetMaterialDirty();
        }
    }

    /// <summary>The material of this kind of graphic when it has none of its own.</summary>
    public virtual Material BaseMaterial => DefaultMaterial;

    /// <summary>The texture that is drawn.</summary>
    public virtual Texture MainTexture => Texture2D.White;

    /// <summary>Whether pointers hit the graphic.</summary>
    [Saved]
    public bool RaycastTarget { get; set; } = true;

    /// <summary>The nearest canvas above; none when there is none.</summary>
    public Canvas? Canvas => _canvas is { IsActiveAndEnabled: true } ? _canvas : _canvas = GameObject.FindEnabled<Canvas>();

    /// <summary>What the mesh's colours are multiplied with: the way to fade without rebuilding the mesh.</summary>
    public Color Tint
    {
        get => Shape.Tint;
        set => Shape.Tint = value;
    }

    /// <summary>The alpha of <see cref="Tint"/>.</summary>
    public float RenderedAlpha
    {
        get => Tint.A;
        set => Tint = Tint with { A = value };
    }

    /// <summary>Draws with the alpha of another texture, for pictures whose own one holds colours only.</summary>
    public Texture? AlphaTexture
    {
        get => Shape.Look.AlphaTexture;
        set => Shape.Look = Shape.Look with { AlphaTexture = value };
    }

    /// <summary>The texture of the material that was set, if it has one.</summary>
    protected Texture? OwnMaterialTexture => _material.Exists() ? _material.MainTexture : null;

    /// <summary>What the canvas draws.</summary>
    internal DrawnShape Shape { get; } = new();

    /// <summary>The finished triangles, in this object's own space.</summary>
    internal UIMesh Mesh => Shape.Mesh;

    /// <summary>The corners of the rectangle, on whole pixels where the canvas asks for them.</summary>
    public Rect PixelAdjustedRect
    {
        get
        {
            Rect rect = RectTransform.Rect;
            return Canvas is { PixelPerfect: true } ? Rect.FromMinMax(PixelAdjustedPoint(rect.Min), PixelAdjustedPoint(rect.Max)) : rect;
        }
    }

    public override void OnEnable()
    {
        _canvas = null;
        UI.Canvases.Canvas.NoteOrderChange(Transform);
        SetAllDirty();
    }

    public override void OnDisable()
    {
        Rebuilds.Unregister(this);
        UI.Canvases.Canvas.NoteOrderChange(Transform);
        Rebuilds.MarkLayout(RectTransform);
        _canvas = null;
    }

    public override void OnRectChanged()
    {
        if (!Rebuilds.IsLayoutRunning)
            SetLayoutDirty();
        SetVerticesDirty();
    }

    public override void OnHierarchyChanged()
    {
        _canvas = null;
        SetAllDirty();
    }

    public override void OnAnimationApplied() => SetAllDirty();

    public virtual void SetAllDirty()
    {
        SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>Has the layouts that depend on this graphic's size worked out anew.</summary>
    public virtual void SetLayoutDirty()
    {
        if (IsActiveAndEnabled)
            Rebuilds.MarkLayout(RectTransform);
    }

    /// <summary>Has the mesh built anew.</summary>
    public virtual void SetVerticesDirty()
    {
        _areVerticesDirty = true;
        if (IsActiveAndEnabled)
            Rebuilds.Register(this);
    }

    /// <summary>Has material and texture looked up anew.</summary>
    public virtual void SetMaterialDirty()
    {
        _isMaterialDirty = true;
        if (IsActiveAndEnabled)
            Rebuilds.Register(this);
    }

    /// <summary>Brings mesh and material up to date before they are drawn; other stages have nothing to do.</summary>
    public void Rebuild(RebuildStage stage)
    {
        if (stage != RebuildStage.PreRender)
            return;
        if (_areVerticesDirty)
        {
            _areVerticesDirty = false;
            UpdateGeometry();
        }
        if (_isMaterialDirty)
        {
            _isMaterialDirty = false;
            UpdateMaterial();
        }
    }

    /// <summary>There is nothing to do once the others are done; scripts may call these all the same.</summary>
    public void LayoutComplete() { }

    public void GraphicUpdateComplete() { }

    /// <summary>Gives the rectangle the picture's own size, if there is one.</summary>
    public virtual void SetNativeSize() { }

    /// <summary>Builds the triangles; a plain rectangle unless a class draws something else.</summary>
    public virtual void PopulateMesh(UIMesh mesh)
    {
        mesh.Clear();
        mesh.AddRect(PixelAdjustedRect, new(0f, 0f, 1f, 1f), Color);
    }

    /// <summary>Moves a point of this object's space to the nearest whole pixel where the canvas asks for that.</summary>
    public Vector2 PixelAdjustedPoint(Vector2 point)
    {
        if (Canvas is not { PixelPerfect: true } canvas || canvas.Root.Mode == CanvasMode.World || canvas.ScaleFactor == 0f)
            return point;
        Transform root = canvas.Root.Transform;
        Vector3 onCanvas = root.InverseTransformPoint(Transform.TransformPoint(new(point, 0f)));
        float scale = canvas.ScaleFactor;
        Vector2 half = canvas.PixelRect.Size / 2f; // the canvas's own zero lies in the middle of the screen
        Vector2 pixel = new Vector2(onCanvas.X, onCanvas.Y) * scale + half;
        Vector2 snapped = (new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - half) / scale;
        Vector3 local = Transform.InverseTransformPoint(root.TransformPoint(new(snapped, onCanvas.Z)));
        return new(local.X, local.Y);
    }

    /// <summary>Fades the drawn alpha, over and above the alpha of the colour.</summary>
    public void CrossFadeAlpha(float alpha, float seconds, bool ignoreTimeScale = true)
        => UISystem.Current.Fades.Start(this, Tint with { A = alpha }, seconds, ignoreTimeScale, fadesAlphaOnly: true);

    /// <summary>Fades the colour that the mesh is multiplied with.</summary>
    public void CrossFadeColor(Color color, float seconds, bool ignoreTimeScale = true)
        => UISystem.Current.Fades.Start(this, color, seconds, ignoreTimeScale, fadesAlphaOnly: false);

    /// <summary>Whether a point of the screen hits the graphic, with all filters and groups above it.</summary>
    public virtual bool Raycast(Vector2 screenPoint, Camera? camera)
    {
        if (!IsActiveAndEnabled)
            return false;
        bool filtersCount = true;
        for (Transform? node = Transform; node is not null; node = node.Parent)
        {
            bool isSurface = false;
            foreach (Component component in node.GameObject.Enabled<Component>())
            {
                if (component is CanvasGroup { BlocksRaycasts: false }
                    || (component is IRaycastFilter filter && filtersCount && !filter.IsRaycastValid(screenPoint, camera)))
                    return false;
                isSurface |= component is Canvas { OverridesSorting: true };
            }
            filtersCount &= !isSurface; // masks above a canvas with its own order don't cut it off
        }
        return true;
    }

    /// <summary>Changes something that only the mesh depends on.</summary>
    private protected void SetShape<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            SetVerticesDirty();
    }

    /// <summary>Changes something that the mesh, the material and the wanted size depend on.</summary>
    private protected void SetContent<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            SetAllDirty();
    }

    /// <summary>Builds the mesh and lets the effects on this object change it.</summary>
    protected virtual void UpdateGeometry()
    {
        Rect rect = RectTransform.Rect;
        if (rect.Width >= 0f && rect.Height >= 0f)
            PopulateMesh(Mesh);
        else
            Mesh.Clear();
        GameObject.GetComponents(Effects);
        foreach (MeshEffect effect in Effects)
            Guard.Run(effect, Mesh, static (effect, mesh) => effect.ModifyMesh(mesh)); // the list is everybody's
        Effects.Clear();
        Shape.NoteNewMesh();
    }

    /// <summary>Looks up what is drawn with.</summary>
    protected virtual void UpdateMaterial()
        => Shape.Look = Shape.Look with { Material = Material ?? DefaultMaterial, Texture = MainTexture };
}
