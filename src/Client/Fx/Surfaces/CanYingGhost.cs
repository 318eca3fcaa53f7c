using Client.Core;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>One after-image: a skin as it was at one moment. Used again once it has faded.</summary>
internal sealed class CanYingGhost
{
    private readonly GameObject _ghostObject = new("after-image") { Layer = GameLayers.AfterImages };
    private readonly Mesh _mesh = new() { Name = "after-image" };
    private readonly MeshRenderer _renderer;
    private readonly FadeInOut _fader;
    private Material? _source;

    public CanYingGhost()
    {
        _ghostObject.AddComponent<MeshFilter>().SharedMesh = _mesh;
        _renderer = _ghostObject.AddComponent<MeshRenderer>();
        _renderer.ShadowCasting = ShadowCasting.Off;
        _fader = _ghostObject.AddComponent<FadeInOut>();
    }

    public bool InUse => _ghostObject.ActiveSelf;

    /// <summary>False when the scene that it stood in has gone.</summary>
    public bool Exists => _ghostObject.Exists();

    public void Show(SkinnedMeshRenderer skin, Material material, float lifeCycle, float fadeTime)
    {
        skin.BakeMesh(_mesh);
        TakeLookOf(material);
        _ghostObject.Transform.Position = skin.Transform.Position;
        _ghostObject.Transform.Rotation = skin.Transform.Rotation;
        _ghostObject.SetActive(true);
        _fader.SetCallBack(() => _ghostObject.SetActive(false));
        _fader.Play(lifeCycle, fadeTime);
    }

    public void Destroy()
    {
        _ghostObject.DestroyNow();
        _mesh.DestroyNow();
    }

    /// <summary>Fading changes the renderer's own copy; that one is used again as long as it can be.</summary>
    private void TakeLookOf(Material material)
    {
        if (_source == material)
            _renderer.Material!.CopyPropertiesFrom(material);
        else
            _renderer.SharedMaterial = _source = material;
    }
}
