namespace Client.UI.Motion;

/// <summary>Destroys its object after a while, or as soon as it is switched off.</summary>
public sealed class UISelfDestory : ScriptComponent
{
    /// <summary>Seconds; 0 for an object that only goes when it is switched off.</summary>
    public float _LifeTime = 1f;

    private float _start;

    public override void OnEnable() => _start = Clock.Time;

    public override void OnFrame()
    {
        if (_LifeTime > 0f && Clock.Time - _start >= _LifeTime)
            GameObject.Destroy();
    }

    public override void OnDisable() => GameObject.Destroy();
}
