namespace Client.Timers;

/// <summary>How long a skill or an item can't be used yet. Seconds.</summary>
public sealed class CoolDownData
{
    /// <summary>Never below 0.</summary>
    public float remaining;

    public float total;
}
