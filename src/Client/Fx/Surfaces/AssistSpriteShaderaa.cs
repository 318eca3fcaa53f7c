using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Flipbook animation: shows the pictures of a sheet one after the other, along the top row first, then the rows below.</summary>
public sealed class AssistSpriteShaderaa : ScriptComponent
{
    /// <summary>Pictures in a row.</summary>
    public int amountX;

    /// <summary>Rows of the sheet.</summary>
    public int amountY;

    /// <summary>Pictures a second.</summary>
    public float Speed = 10f;

    /// <summary>Hides the object after the last picture.</summary>
    public bool playOnce;

    /// <summary>Seconds before the first picture.</summary>
    public float delayTime;

    private Material? _sheetMaterial;
    private int _columns, _rows, _frameCounter;
    private float _nextStep;
    private bool _running, _firstStep = true;

    public override void OnStart()
    {
        _sheetMaterial = GetComponent<Renderer>()?.Material;
        if (!_sheetMaterial.Exists())
            return;
        (_columns, _rows) = (Math.Max(amountX, 1), Math.Max(amountY, 1));
        _sheetMaterial.SetFloat("_CellWidth", 1f / _columns);
        _sheetMaterial.SetFloat("_CellHeight", 1f / _rows);
        Begin();
    }

    /// <remarks>Effects are played again and again.</remarks>
    public override void OnEnable()
    {
        if (_sheetMaterial.Exists())
            Begin();
    }

    /// <remarks>Late: else whoever shows the object in the middle of a frame would see another picture first.</remarks>
    public override void OnLateFrame()
    {
        if (!_running || Clock.Time < _nextStep || !_sheetMaterial.Exists())
            return;
        _nextStep = Clock.Time + 1f / Speed;
        Step(_sheetMaterial);
    }

    public override void OnDestroy() => _sheetMaterial?.Destroy();

    private void Begin()
    {
        _nextStep = Clock.Time + delayTime;
        _frameCounter = 0;
        _running = _firstStep = true;
    }

    private void Step(Material sheet)
    {
        int index = _frameCounter, last = _columns * _rows - 1;
        _frameCounter = index == last ? 0 : index + 1;
        sheet.SetFloat("_IndexX", index % _columns);
        sheet.SetFloat("_IndexY", _rows - 1 - index / _columns); // from the bottom row up
        if (playOnce && index == last && !_firstStep) // a single picture is shown twice
        {
            _running = false;
            GameObject.SetActive(false);
        }
        _firstStep = false;
    }
}
