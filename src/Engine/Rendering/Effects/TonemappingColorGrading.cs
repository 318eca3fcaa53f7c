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

    // The passes of the shader.
    private const int Grade = 0;
    private const int Tint = 1;

    private static readonly Vector3[] Corners = [default, new(0f, 1f, 0f), new(1f, 1f, 0f), new(1f, 0f, 0f)];

    private Material? _material;
    private Texture? _table;
    private Color? _tint; // what the table multiplies every colour by, if that is all it does
    private bool _isTableOn = true;
    private float _contribution = 1f;

    /// <summary>The picture isn't copied for a table that changes nothing.</summary>
    public override bool HasImageEffect => IsOn && _tint is null;

    private bool IsOn => _isTableOn && _table.Exists() && _contribution > 0f;

    private Material Material => _material ??= new(Shader.FindOrError("Lumivale/ImageEffect_ColorGrading"));

    public void SetLUTTexture(Texture? table)
    {
        _table = table;
        _tint = table.Exists() ? TintOf(table) : null;
    }

    public void SetLUTEnabel(bool on) => _isTableOn = on;

    /// <summary>How much of the table's colours is seen, from 0 to 1.</summary>
    public void SetLUTContribution(float value) => _contribution = Scalar.Clamp01(value);

    [NotForScripts]
    public float GetLUTContribution() => _contribution;

    /// <summary>A plain tint is laid over the picture, which costs a fraction of drawing it anew.</summary>
    public override void OnAfterRender()
    {
        if (!IsOn || _tint is not { } tint)
            return;
        Material.Color = Color.Lerp(Color.White, tint, _contribution);
        Graphics.DrawQuad(Material, Tint, Corners);
    }

    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        Material.SetTexture(TableId, _table);
        Material.SetVector(SettingsId, new(1f / _table!.Width, 1f / _table.Height, _table.Height - 1f, _contribution));
        Graphics.Copy(source, target, Material, Grade);
    }

    public override void OnDestroy() => _material?.DestroyNow();

    private static Color? TintOf(Texture table)
    {
        const float exactness = 1.5f / 255f;
        int size = table.Height;
        if (size < 2 || table.Width != size * size)
            return null;
        Color32[] entries = Read(table);
        Color tint = entries[^1]; // what becomes of white
        for (int i = 0; i < entries.Length; i++)
        {
            int column = i % table.Width;
            Vector3 color = new Vector3(column % size, i / table.Width, column / size) / (size - 1f);
            Vector3 error = Vector3.Abs(color * new Vector3(tint.R, tint.G, tint.B) - ((Vector4)(Color)entries[i]).AsVector3());
            if (MathF.Max(error.X, MathF.Max(error.Y, error.Z)) > exactness)
                return null;
        }
        return tint;
    }

    /// <summary>Reads a texture through the graphics device, which may be the only one to have its pixels.</summary>
    private static Color32[] Read(Texture table)
    {
        RenderTexture copy = RenderTexture.GetTemporary(table.Width, table.Height);
        RenderTexture? active = RenderTexture.Active;
        Graphics.Copy(table, copy);
        RenderTexture.Active = copy;
        Texture2D pixels = new(table.Width, table.Height, mipmaps: false);
        pixels.ReadPixels(new(0f, 0f, table.Width, table.Height));
        RenderTexture.Active = active;
        RenderTexture.ReleaseTemporary(copy);
        Color32[] entries = pixels.GetPixels();
        pixels.DestroyNow();
        return entries;
    }
}
