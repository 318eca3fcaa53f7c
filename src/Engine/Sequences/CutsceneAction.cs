namespace Engine.Sequences;

/// <summary>Something that happens in the <see cref="Cutscene"/> above it, from a moment on and as long as it says.</summary>
public abstract class CutsceneAction : Component
{
    /// <summary>Seconds from the beginning of the cutscene.</summary>
    public float StartTime;

    /// <summary>In seconds.</summary>
    public float Duration;

    internal float EndTime => StartTime + MathF.Max(Duration, 0f);

    /// <summary>Runs when its time has come.</summary>
    public abstract void Trigger();

    /// <summary>Runs in each frame while it lasts.</summary>
    /// <param name="time">Seconds since its beginning.</param>
    /// <param name="frameTime">Seconds since the last frame.</param>
    public virtual void UpdateTime(float time, float frameTime) { }

    /// <summary>Runs when its time is over, or that of the cutscene. Other objects may be gone by then.</summary>
    public abstract void End();

    /// <summary>Runs when the cutscene stops in the middle of this, and when it goes on.</summary>
    public virtual void Hold(bool isHeld) { }
}
