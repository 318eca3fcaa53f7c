/*
 * Compares each new acceleration sample with the recent ones in a queue and calls the script
 * function OnShake once one of them differs by at least the threshold. Time is counted by adding
 * up the samples' own seconds, not by a clock, for the window as well as for the cooldown.
 */
using Client.Lua;
using Engine.Input;

namespace Client.Input;

/// <summary>Tells the scripts when the player shakes the device.</summary>
public sealed class ShakeDetector : ScriptComponent
{
    private static readonly PerWorld<float> Threshold = new(static () => 1f), Window = new(static () => 0.1f), Cooldown = new(static () => 0.18f);

    private readonly Queue<AccelerationSample> _samples = new();
    private float _cooldownLeft;

    public static void Init() => new GameObject(nameof(ShakeDetector)) { SurvivesSceneLoads = true }.AddComponent<ShakeDetector>();

    /// <param name="threshold">How much the acceleration has to change.</param>
    /// <param name="window">Within how many seconds.</param>
    /// <param name="cooldown">Seconds after a shake in which there is no other.</param>
    public static void SetParam(float threshold, float window, float cooldown)
        => (Threshold.Value, Window.Value, Cooldown.Value) = (threshold, window, cooldown);

    public override void OnFrame()
    {
        foreach (AccelerationSample sample in TouchInput.accelerationEvents)
            Take(sample);
    }

    private void Take(in AccelerationSample sample)
    {
        float span = sample.Seconds + _samples.Sum(queued => queued.Seconds);
        // Drops the oldest samples until the rest fit the window, but keeps one, so that a long
        // sample still has something to be compared with.
        while (span > Window.Value && _samples.Count > 1)
            span -= _samples.Dequeue().Seconds;

        int until = 0;
        foreach (AccelerationSample queued in _samples)
        {
            until++;
            if (Vector3.Distance(queued.Acceleration, sample.Acceleration) < Threshold.Value)
                continue;
            for (int i = 0; i < until; i++)
                _samples.Dequeue();
            _cooldownLeft = Cooldown.Value;
            if (ScriptFunction.Exists("OnShake"))
                ScriptFunction.Call("OnShake");
            // Leaving the loop is necessary here, as the queue was changed while it was being
            // enumerated.
            break;
        }

        _samples.Enqueue(sample);
        // The cooldown is paid with queued samples, the new one included, so later ones find
        // nothing to differ from. With 0.18 and samples of 0.05 seconds, four are used up.
        while (_cooldownLeft > 0f && _samples.Count > 0)
            _cooldownLeft -= _samples.Dequeue().Seconds;
    }
}
