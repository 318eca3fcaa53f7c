namespace Client.UI.Motion;

/// <summary>Hides its object after a while, and with itself.</summary>
public sealed class UISelfDeactive : ScriptComponent
{
    /// <summary>Seconds.</summary>
    public float _LifeTime = 1f;

    private float _start;

    public override void OnEnable() => _start = Clock.Time;

    public override void OnFrame()
    {
        if (Clock.Time - _start >= _LifeTime)
            GameObject.SetActive(false);
    }

    public override void OnDisable() => GameObject.SetActive(false);
}
