/*
 * Gives access to a material's values by property name or id and keeps them in one PropertySet. A
 * name is turned into an id through Shader.PropertyToId, so both kinds of overload reach the same
 * entry. Numbers, vectors and colours share the four-part vector of an entry, and reading them
 * falls back to the shader's default; textures and matrices share its object and have no such
 * default. The scale and offset of a texture lie together in a vector property of their own, whose
 * name is made from the texture's.
 */
using System.Collections.Concurrent;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

public sealed partial class Material
{
    /// <summary>
    /// Ids are handed out in the order in which names are first asked for, so they hold only for
    /// this run and mustn't be stored.
    /// </summary>
    internal static readonly int MainTextureId = Shader.PropertyToId("_MainTex");
    internal static readonly int ColorId = Shader.PropertyToId("_Color");

    /// <summary>For textures the property that says how they repeat and are shifted.</summary>
    private static readonly ConcurrentDictionary<int, int> TilingIds = new();

    /// <summary>The picture of the surface, "_MainTex".</summary>
    public Texture? MainTexture
    {
        get => GetTexture(MainTextureId);
        set => SetTexture(MainTextureId, value);
    }

    /// <summary>The tint of the surface, "_Color".</summary>
    public Color Color
    {
        get => GetColor(ColorId);
        set => SetColor(ColorId, value);
    }

    public Vector2 MainTextureScale
    {
        get => GetTextureScale(MainTextureId);
        set => SetTextureScale(MainTextureId, value);
    }

    public Vector2 MainTextureOffset
    {
        get => GetTextureOffset(MainTextureId);
        set => SetTextureOffset(MainTextureId, value);
    }

    /// <summary>
    /// Each write raises the version of the set, by which KeywordBits and LookNumber notice that
    /// their kept results are out of date.
    /// </summary>
    internal PropertySet Properties { get; } = new();

    /// <summary>Whether the shader has such a property.</summary>
    public bool HasProperty(string name) => HasProperty(Shader.PropertyToId(name));

    /// <summary>
    /// Asks what the shader declares, not what is set: a value that the shader doesn't know is
    /// kept, yet this gives false.
    /// </summary>
    public bool HasProperty(int id) => Shader.FindProperty(id) is not null;

    public float GetFloat(string name) => GetFloat(Shader.PropertyToId(name));

    /// <summary>
    /// Value doesn't look at the global values, while a draw does through FindValue; so this can
    /// differ from what is drawn when the material itself sets nothing.
    /// </summary>
    public float GetFloat(int id) => Value(id).Vector.X;

    public void SetFloat(string name, float value) => Properties.SetFloat(Shader.PropertyToId(name), value);

    /// <summary>
    /// The number fills all four parts of the vector: after setting 2, GetVector gives (2, 2, 2,
    /// 2).
    /// </summary>
    public void SetFloat(int id, float value) => Properties.SetFloat(id, value);

    public int GetInt(string name) => (int)GetFloat(name);

    /// <summary>
    /// Whole numbers are kept as floats. Reading cuts off the fraction, so 2.9 gives 2, and
    /// 16777217 comes back as 16777216.
    /// </summary>
    public int GetInt(int id) => (int)GetFloat(id);

    public void SetInt(string name, int value) => SetFloat(name, value);

    public void SetInt(int id, int value) => SetFloat(id, value);

    public Vector4 GetVector(string name) => GetVector(Shader.PropertyToId(name));

    public Vector4 GetVector(int id) => Value(id).Vector;

    public void SetVector(string name, Vector4 value) => Properties.SetVector(Shader.PropertyToId(name), value);

    public void SetVector(int id, Vector4 value) => Properties.SetVector(id, value);

    public Color GetColor(string name) => GetVector(name);

    public Color GetColor(int id) => GetVector(id);

    public void SetColor(string name, Color value) => SetVector(name, value);

    public void SetColor(int id, Color value) => SetVector(id, value);

    public Matrix4x4 GetMatrix(string name) => GetMatrix(Shader.PropertyToId(name));

    /// <summary>
    /// Identity when unset. A matrix and a texture under the same id replace each other, as both
    /// take the object of the entry.
    /// </summary>
    public Matrix4x4 GetMatrix(int id) => Properties.GetMatrix(id);

    public void SetMatrix(string name, Matrix4x4 value) => Properties.SetMatrix(Shader.PropertyToId(name), value);

    public void SetMatrix(int id, Matrix4x4 value) => Properties.SetMatrix(id, value);

    /// <summary>None when unset.</summary>
    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyToId(name));

    /// <summary>
    /// A texture that no longer exists counts as none too, though the set still refers to it.
    /// </summary>
    public Texture? GetTexture(int id) => Properties.GetTexture(id).IfExists();

    public void SetTexture(string name, Texture? value) => Properties.SetTexture(Shader.PropertyToId(name), value);

    public void SetTexture(int id, Texture? value) => Properties.SetTexture(id, value);

    /// <summary>How often a texture repeats over the surface.</summary>
    public Vector2 GetTextureScale(string name) => GetTextureScale(Shader.PropertyToId(name));

    public Vector2 GetTextureScale(int id) => Tiling(id).AsVector2();

    public void SetTextureScale(string name, Vector2 value) => SetTextureScale(Shader.PropertyToId(name), value);

    /// <summary>
    /// The offset in Z and W stays: scale (2, 3) on an untouched texture stores (2, 3, 0, 0).
    /// </summary>
    public void SetTextureScale(int id, Vector2 value) => SetVector(TilingId(id), Tiling(id) with { X = value.X, Y = value.Y });

    /// <summary>How far a texture is shifted over the surface; 1 is its whole width or height.</summary>
    public Vector2 GetTextureOffset(string name) => GetTextureOffset(Shader.PropertyToId(name));

    public Vector2 GetTextureOffset(int id) => new(Tiling(id).Z, Tiling(id).W);

    public void SetTextureOffset(string name, Vector2 value) => SetTextureOffset(Shader.PropertyToId(name), value);

    public void SetTextureOffset(int id, Vector2 value) => SetVector(TilingId(id), Tiling(id) with { Z = value.X, W = value.Y });

    /// <summary>
    /// "_MainTex" leads to the id of "_MainTex_Tiling". Keeping the pairs saves joining the strings
    /// at each call; threads that add the same one at once get the same id from PropertyToId.
    /// </summary>
    private static int TilingId(int texture)
        => TilingIds.GetOrAdd(texture, static id => Shader.PropertyToId(Shader.NameOfProperty(id) + "_Tiling"));

    /// <summary>
    /// Value won't do here: it would give zeros, and so a scale of 0, when the shader declares no
    /// such property.
    /// </summary>
    private Vector4 Tiling(int texture)
        => Properties.TryFind(TilingId(texture), out PropertyValue value) ? value.Vector : new(1f, 1f, 0f, 0f);

    /// <summary>What is set, or else the shader's own value.</summary>
    internal PropertyValue Value(int id)
        => Properties.TryFind(id, out PropertyValue value) ? value : new() { Vector = Shader.FindProperty(id)?.DefaultVector ?? default };
}
