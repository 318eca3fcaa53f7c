using Engine.Device;
using Engine.Input;
using Engine.Particles;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>A pad to draw on: lines follow the pressed mouse, and a camera of their own shows them in an image.</summary>
[Requires(typeof(Camera))]
public sealed class DrawLine : ScriptComponent
{
    /// <summary>The line that others are copies of; a thin red one when none is set.</summary>
    public GameObject? linePrefab;

    /// <summary>Shows the lines.</summary>
    public RawImage? img;

    private readonly List<GameObject> _lines = [];
    private Camera _camera = null!; // from the start on
    private RenderTexture? _picture; // owned
    private LineRenderer? _current;

    private Camera? CanvasCamera => img?.Canvas?.EventCamera;

    public override void OnStart()
    {
        _camera = GetComponent<Camera>()!;
        if (img.Exists())
        {
            _picture = new(Screen.Width, Screen.Height, depthBits: 0);
            _camera.TargetTexture = _picture;
            img.Texture = _picture;
        }
        linePrefab = linePrefab.IfExists() ?? MakeLine();
        linePrefab.SetActive(false);
    }

    public override void OnFrame()
    {
        if (UserInput.ButtonWentDown(0) && linePrefab.Exists())
        {
            GameObject line = linePrefab.Clone(Transform);
            line.IsTransient = true; // a copied pad begins empty
            line.SetActive(true);
            _lines.Add(line);
            _current = line.GetComponent<LineRenderer>();
            _current?.Positions.Clear();
        }
        if (UserInput.ButtonWentUp(0))
            _current = null;
        if (_current.Exists())
        {
            Vector3 point = _camera.ScreenToWorldPoint(new(UserInput.MousePosition, 1f));
            if (_current.PositionCount == 0 || _current.Positions[^1] != point)
                _current.Positions.Add(point);
        }
        if (img.Exists())
            ShowSamePart(img);
    }

    /// <remarks>A pad that is hidden in the middle of a line doesn't hear that the button goes up.</remarks>
    public override void OnDisable() => _current = null;

    /// <summary>Takes all lines away.</summary>
    public void Clear()
    {
        foreach (GameObject line in _lines)
            line.Destroy();
        _lines.Clear();
        _current = null;
    }

    protected override void ReleaseResources()
    {
        _picture?.Destroy();
        base.ReleaseResources();
    }

    /// <summary>Draws only the part of the screen that the image covers, and shows just that in it.</summary>
    private void ShowSamePart(RawImage image)
    {
        Rect rect = image.RectTransform.Rect;
        Vector2 low = OnScreen(rect.Min), high = OnScreen(rect.Max), screen = new(Screen.Width, Screen.Height);
        _camera.Viewport = image.TexCoords = Rect.FromMinMax(low / screen, high / screen);

        Vector2 OnScreen(Vector2 corner)
            => RectTransform.WorldToScreenPoint(image.RectTransform.TransformPoint(new(corner, 0f)), CanvasCamera);
    }

    private GameObject MakeLine()
    {
        GameObject template = new("lineprefab");
        template.Transform.SetParent(Transform);
        LineRenderer line = template.AddComponent<LineRenderer>();
        line.StartColor = line.EndColor = Color.Red;
        line.StartWidth = line.EndWidth = 0.02f;
        line.SharedMaterial = new(BuiltInMaterials.Sprite);
        return template;
    }
}
