namespace Client.Skills.Effects;

/// <summary>Gives an effect that a skill has thrown into the scene a life of its own, at the end of which its object goes.</summary>
public abstract class SkillEffect : ScriptComponent
{
    /// <summary>Seconds since the last <see cref="Reset"/>.</summary>
    protected float elapsed;

    /// <summary>In seconds; 0 or less is for ever.</summary>
    protected float lifeTime;

    /// <summary>Whether the effect has ended, or hasn't begun: its object stays then, until somebody takes it away.</summary>
    public bool LifeOver { get; private set; }

    public override void OnFrame() => OnUpdate();

    public virtual void OnUpdate()
    {
        elapsed += Clock.FrameTime;
        if (!LifeOver && lifeTime > 0f && lifeTime <= elapsed)
            Destroy();
    }

    /// <summary>Begins the life anew.</summary>
    public virtual void Reset() => (LifeOver, elapsed) = (false, 0f);

    /// <summary>Ends the life; what is to be seen stays.</summary>
    public virtual void Stop() => LifeOver = true;

    /// <summary>Destroys the whole object. Harmless when repeated.</summary>
    public new virtual void Destroy()
    {
        if (this.Exists())
            GameObject.Destroy();
    }
}
