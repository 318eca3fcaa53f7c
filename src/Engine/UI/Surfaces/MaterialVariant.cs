using Engine.Rendering.Materials;

namespace Engine.UI.Surfaces;

/// <summary>A copy of somebody's material with one more keyword, made anew when that is another material.</summary>
internal sealed class MaterialVariant(string keyword)
{
    private Material? _source, _copy;

    public Material Of(Material source)
    {
        if (_copy.Exists() && _source == source)
            return _copy;
        Destroy();
        _source = source;
        _copy = new(source);
        _copy.EnableKeyword(keyword);
        return _copy;
    }

    public void Destroy() => _copy?.DestroyNow();
}
