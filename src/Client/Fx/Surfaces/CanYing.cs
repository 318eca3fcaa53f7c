using Client.Core;
using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Lets an actor leave after-images behind, which stand still and fade.</summary>
[ForScripts]
[Unread("interval", "duration", "fadeTime", "lastSpawnTime", "playStartTime")] // whoever plays it says how
public sealed class CanYing : ScriptComponent
{
    /// <summary>The look of the images; none: that of the actor.</summary>
    public Material? mat;

    private readonly List<CanYingGhost> _ghosts = [];
    private SkinnedMeshRenderer[] _skinnedRenderers = [];
    private float _interval, _duration, _fadeTime;
    private float _lastSpawnTime, _playStartTime;

    public override void OnCreate() => _skinnedRenderers = GetComponentsInChildren<SkinnedMeshRenderer>();

    /// <remarks>A shader takes the graphics card a while when it is first drawn; that should not be in the middle of a leap.</remarks>
    public override void OnStart()
    {
        if (mat.Exists() && _skinnedRenderers is [var skin, ..] && skin.SharedMesh.Exists())
            Graphics.Draw(skin.SharedMesh, Matrix4x4.CreateScale(0f), mat, GameLayers.AfterImages);
    }

    /// <param name="interval">Seconds from one image to the next.</param>
    /// <param name="duration">Seconds until the last one.</param>
    /// <param name="fadeTime">Seconds that each of them takes to fade.</param>
    public void Play(float interval, float duration, float fadeTime)
        => (_interval, _duration, _fadeTime, _playStartTime) = (interval, duration, fadeTime, Clock.Time);

    public override void OnFrame()
    {
        if (Clock.Time - _playStartTime >= _duration || Clock.Time - _lastSpawnTime <= _interval)
            return;
        _lastSpawnTime = Clock.Time;
        _ghosts.RemoveAll(static ghost => !ghost.Exists);
        foreach (SkinnedMeshRenderer skin in _skinnedRenderers)
        {
            if (skin.Exists() && (mat.Exists() ? mat : skin.Material) is { } material)
                TakeGhost().Show(skin, material, _duration, _fadeTime);
        }
    }

    public override void OnDestroy()
    {
        foreach (CanYingGhost ghost in _ghosts)
            ghost.Destroy();
        _ghosts.Clear();
    }

    private CanYingGhost TakeGhost()
    {
        if (_ghosts.Find(static ghost => !ghost.InUse) is { } free)
            return free;
        _ghosts.Add(new());
        return _ghosts[^1];
    }
}
