using Engine.Collisions;
using Engine.Input;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.WKit.Events;

namespace Client.UI.Pictures;

/// <summary>A scratch card: a cover that fingers rub away.</summary>
/// <remarks>The card's material hides the cover by the alpha of a small texture, the mask, into which each touch stamps a brush.</remarks>
[ForScripts]
public sealed partial class GuaGuaLe : ScriptComponent
{
    private const string CardShader = "Custom/GuaGuaLe/Mask_GuaGuaLe";
    private const string MaskProperty = "_Blend_Texture";

    /// <summary>Whose renderer shows the card; the component's own object when none is set.</summary>
    public GameObject? targetObj;

    /// <summary>Shows the card to the player.</summary>
    public Camera? cam;

    /// <summary>Its alpha is what a touch takes away. Its pixels must be readable.</summary>
    public Texture2D? brushTexture;

    private MeshCollider? _collider;
    private Vector2 _texCoordsPerPixel; // of the screen; zero while unknown
    private (int X, int Y)? _last; // of the current stroke, in pixels of the mask

    /// <summary>How much of the cover is gone, from 0 to 1.</summary>
    [NotSaved]
    public float removedRate;

    public override void OnStart()
    {
        targetObj = targetObj.IfExists() ?? GameObject;
        if (targetObj.GetComponent<Renderer>()?.Material is { } material && material.Shader.Name == CardShader)
        {
            _mask = new(MaskSize, MaskSize, TextureFormat.Alpha8, mipmaps: false) { Name = "scratched", Wrap = TextureWrap.Clamp };
            material.SetTexture(MaskProperty, _mask);
            MaskAll();
        }
        if (brushTexture.Exists())
            ReadBrush(brushTexture);
        else
            Log.Error("Missing brushTextures ", this);
        cam = cam.IfExists() ?? WKEventCamera.Current?.EventCamera;
        _collider = GetComponent<MeshCollider>();
        if (_collider is null)
            Log.Error("Missing MeshCollider ", this);
        else
            FindScale();
    }

    public override void OnFrame()
    {
        if (UserInput.TouchCount == 0)
            return;
        Touch touch = UserInput.GetTouch(0);
        if (touch.Phase is TouchPhase.Began or TouchPhase.Moved)
            PaintAt(new(touch.Position, 0f), touch.Movement, false);
        else
            _last = null;
    }

    /// <remarks>A card that is hidden in the middle of a stroke doesn't hear of its end.</remarks>
    public override void OnDisable() => _last = null;

    /// <summary>Rubs the cover away where the screen shows it.</summary>
    /// <param name="position">In pixels of the screen.</param>
    /// <param name="movement">How the finger came there; strokes over an edge of the card go on to that edge.</param>
    /// <param name="unused">Scripts pass it.</param>
    public void PaintAt(Vector3 position, Vector2 movement, bool unused)
    {
        if (_mask is null || !_collider.Exists() || !cam.Exists())
            return;
        if (_texCoordsPerPixel == Vector2.Zero)
            FindScale();
        if (!Hits(position, out Vector2 texCoord))
        {
            if (_last is { } left)
            {
                StampToEdge(left, movement * _texCoordsPerPixel);
                FinishPainting();
            }
            _last = null;
            return;
        }
        (int X, int Y) point = ((int)MathF.Floor(texCoord.X * MaskSize), (int)MathF.Floor(texCoord.Y * MaskSize));
        if (_last is { } from)
            StampLine(from, point);
        else
        {
            StampToEdge(point, -movement * _texCoordsPerPixel);
            Stamp(point.X, point.Y);
        }
        FinishPainting();
        _last = point;
    }

    /// <summary>Covers the whole card.</summary>
    public void MaskAll() => Fill(byte.MaxValue, removed: 0f);

    /// <summary>Takes the whole cover away.</summary>
    public void ShowAll() => Fill(0, removed: 1f);

    protected override void ReleaseResources()
    {
        _mask?.Destroy();
        base.ReleaseResources();
    }

    private bool Hits(Vector3 position, out Vector2 texCoord)
    {
        bool isHit = _collider!.RayCast(cam!.ScreenPointToRay(position), out RayHit hit, cam.FarPlane - cam.NearPlane);
        texCoord = hit.TextureCoordinate;
        return isHit;
    }

    /// <summary>Finds out how far a pixel of the screen goes on the card, from two points of it.</summary>
    private void FindScale()
    {
        if (cam.Exists() && GetComponent<MeshRenderer>() is { } renderer)
        {
            Bounds bounds = renderer.Bounds;
            Vector3 middle = cam.WorldToScreenPoint(bounds.Center), aside = cam.WorldToScreenPoint((bounds.Center + bounds.Max) / 2f);
            if (Hits(middle, out Vector2 first) && Hits(aside, out Vector2 second) && middle.X != aside.X && middle.Y != aside.Y)
            {
                _texCoordsPerPixel = (second - first) / (aside - middle).AsVector2();
                return;
            }
        }
        Log.Warning("Cal screenSpaceToUVSpace fail", this);
    }
}
