namespace Client.Skills.Acts.Events;

/// <summary>An action within a row of them.</summary>
public sealed class AnimationData
{
    /// <summary>The action, such as "@idle".</summary>
    public string AnimationName = "";

    /// <summary>How often it plays; half a time is possible.</summary>
    public float Times = 1f;

    public float Speed = 1f;

    /// <summary>Where in the clip it starts, from 0 to 1.</summary>
    public float NormalizedTime;

    /// <summary>Where in the clip it ends.</summary>
    public float EndTime = 1f;

    /// <summary>After the same action it starts further on, by the cut.</summary>
    public bool UseCut;

    public float CutPrecent;
}
