using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Effects;

/// <summary>Changes the colours in the picture of the camera on its object by a table, which says for each colour what becomes of it.</summary>
/// <remarks>
/// A table is a strip of squares, as many as a square is high. Red grows to the right within a square, green upwards, blue
/// from square to square.
/// </remarks>
public sealed class TonemappingColorGrading : ScriptComponent
{
    private static readonly int TableId = Shader.PropertyToId("_UserLutTex"), SettingsId = Shader.PropertyToId("_UserLutParams");

    private Material? _material;
    private Texture? _table;
    private bool _isTableOn = true;
    private float _contribution = 1f;

    /// <summary>The picture isn't copied for a table that changes nothing.</summary>
    public override bool HasImageEffect => _isTableOn && _table.Exists() && _contribution > 0f;

    public void SetLUTTexture(Texture? table) => _table = table;

    public void SetLUTEnabel(bool on) => _isTableOn = on;

    /// <summary>How much of the table's colours is seen, from 0 to 1.</summary>
    public void SetLUTContribution(float value) => _contribution = Scalar.Clamp01(value);

    [NotForScripts]
    public float GetLUTContribution() => _contribution;

    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        _material ??= new(Shader.FindOrError("Lumivale/ImageEffect_ColorGrading"));
        _material.SetTexture(TableId, _table);
        _material.SetVector(SettingsId, new(1f / _table!.Width, 1f / _table.Height, _table.Height - 1f, _contribution));
        Graphics.Copy(source, target, _material);
    }

    public override void OnDestroy() => _material?.DestroyNow();
}
