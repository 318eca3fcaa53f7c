namespace Bench;

/// <summary>One area's measurements; found by its class.</summary>
public abstract class Measurement
{
    public abstract void Run(Report report);
}
