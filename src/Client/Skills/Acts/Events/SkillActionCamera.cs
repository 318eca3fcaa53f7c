using Client.Cameras;
using Client.Skills.Units;
using Engine.Rendering.Textures;

namespace Client.Skills.Acts.Events;

/// <summary>Gives the whole picture other colours for a while, from tables that take turns.</summary>
public sealed class SkillActionCamera(SkillActionCameraData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly Texture?[] _colors = [.. data.Texture.Select(LoadAsset<Texture>)];
    private float _switchTime; // when the next table is due
    private int _next;

    protected override void OnTrigger()
    {
        IsShowing = _colors.Length > 0;
        _next = 0;
        _switchTime = CurrentTime;
        EndAfter(data.Duration);
    }

    protected override void Continue()
    {
        if (CurrentTime < _switchTime)
            return;
        _switchTime = CurrentTime + data.FrameTime;
        CameraMgr.Instance?.ShowColors(this, _colors[_next], 0f, 0f, data.Duration, data.LutStrength);
        _next = (_next + 1) % _colors.Length;
    }

    protected override void End() => CameraMgr.Instance?.HideColors(this);
}
