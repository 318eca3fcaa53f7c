namespace Engine.Animation;

/// <summary>The base of the components that play clips on their object and what lies below it.</summary>
public abstract class ClipDriver : Behaviour, IListed<ClipDriver>
{
    private protected PoseMixer Mixer => field ??= new(Transform);

    private protected List<ClipEvent> Passed { get; } = [];

    /// <remarks>The system runs all that are listed.</remarks>
    internal sealed override void JoinFrames() => World.Current.System<AnimationSystem>();

    internal void RunFrame(float seconds)
    {
        Guard.Run(this, seconds, static (driver, seconds) => driver.Advance(seconds));
        DeliverEvents();
    }

    /// <summary>Lets the clips run and shows the new pose.</summary>
    private protected abstract void Advance(float seconds);

    /// <summary>Calls what the clips' events name; the pose is in place by then.</summary>
    private protected void DeliverEvents()
    {
        while (Passed.Count > 0)
        {
            ClipEvent passed = Passed[0];
            Passed.RemoveAt(0); // first: what it calls may let time pass and so come here again
            if (this.Exists())
                GameObject.SendMessage(passed.Method, passed.Argument);
        }
    }
}
