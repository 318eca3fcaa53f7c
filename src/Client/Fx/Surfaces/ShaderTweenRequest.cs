namespace Client.Fx.Surfaces;

/// <summary>What somebody wants an actor to look like for a while.</summary>
/// <param name="id">Whoever asks knows it by this number.</param>
/// <param name="fadeTime">Seconds until the actor looks like that.</param>
/// <param name="holdTime">Seconds that it then stays so.</param>
internal sealed class ShaderTweenRequest(int id, float fadeTime, float holdTime)
{
    public int Id => id;

    public float StartTime { get; } = Clock.Time;

    public float FadeEndTime { get; } = Clock.Time + fadeTime;

    public float EndTime { get; } = Clock.Time + fadeTime + holdTime;

    /// <summary>Values by shader property; numbers are vectors of four equal ones, as materials keep them.</summary>
    public Dictionary<int, Vector4> Targets { get; } = [];
}
