using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Lets the mesh of its object fade away, and tells when it is gone.</summary>
public sealed class FadeInOut : ScriptComponent
{
    /// <summary>Seconds that whoever plays it wants to go on; has no effect on the fade.</summary>
    public float lifeCycle = 2f;

    /// <summary>Seconds that the fade lasts.</summary>
    public float fadeSpeed = 10f;

    private float _fadeStartTime;
    private Material? _fadeMaterial;
    private Action? _callBack;

    public void Play(float lifeCycle, float fadeSpeed)
    {
        (this.lifeCycle, this.fadeSpeed, _fadeStartTime) = (lifeCycle, fadeSpeed, Clock.Time);
        _fadeMaterial = GetComponent<MeshRenderer>()?.Material;
        Enabled = _fadeMaterial.Exists();
    }

    /// <summary>Is called once, when the fade is over.</summary>
    public void SetCallBack(Action? callBack) => _callBack = callBack;

    public override void OnFrame()
    {
        float elapsed = Clock.Time - _fadeStartTime;
        if (elapsed > fadeSpeed || fadeSpeed <= 0f)
        {
            Action? callBack = _callBack;
            _callBack = null;
            callBack?.Invoke();
        }
        else if (_fadeMaterial.Exists())
            _fadeMaterial.SetColor("_MainColor", _fadeMaterial.GetColor("_MainColor").WithAlpha(1f - elapsed / fadeSpeed));
    }
}
