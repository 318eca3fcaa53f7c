namespace Engine.Scene;

/// <summary>Whatever the engine owns and can destroy: scene objects, components and assets.</summary>
/// <remarks>
/// A reference outlives its object. Ask <see cref="EngineObjectExtensions.Exists"/> before using one that may be gone;
/// <c>==</c> compares references only, so destroyed objects still serve as dictionary keys.
/// </remarks>
[ForScripts]
public abstract class EngineObject
{
    private static int _lastInstanceId;

    /// <summary>An object's destruction is complete: time to drop what is kept for it elsewhere.</summary>
    [NotForScripts]
    public static event Action<EngineObject>? Gone;

    /// <summary>Unique in this run and never 0.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref _lastInstanceId);

    public virtual string Name
    {
        get;
        set => field = value ?? "";
    } = "";

    /// <summary>From the call of <see cref="Destroy()"/> on.</summary>
    internal bool IsDestroyed { get; private set; }

    /// <summary>From the moment on in which the destruction is carried out; callbacks may ask for it once more.</summary>
    internal bool IsEnding { get; private set; }

    /// <summary>After the destruction has been carried out: nothing but the reference is left.</summary>
    internal bool IsGone { get; private set; }

    /// <summary>
    /// Destroys this object at the end of the frame; a scene object takes its children with it.
    /// It stops existing at once, but stays whole for the rest of the frame. Harmless when repeated.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        MarkDestroyed();
        World.Current.DestroyAtFrameEnd(this);
    }

    /// <summary>Destroys this object after some seconds of game time, also when it is inactive by then.</summary>
    public void Destroy(float afterSeconds)
    {
        if (afterSeconds <= 0f)
            Destroy();
        else
            World.Current.Delayed.Add(this, Destroy, afterSeconds);
    }

    /// <summary>Destroys this object inside the call. Harmless when repeated.</summary>
    public void DestroyNow()
    {
        if (IsGone)
            return;
        MarkDestroyed();
        FinishDestruction();
    }

    public override string ToString() => $"{Name} ({GetType().Name})";

    internal virtual void MarkDestroyed() => IsDestroyed = true;

    internal void FinishDestruction()
    {
        if (IsEnding)
            return;
        IsDestroyed = IsEnding = true; // a component may have joined an object after its call of Destroy
        ReleaseResources();
        IsGone = true;
        Gone?.Invoke(this);
    }

    /// <summary>Frees what only this object owns. Runs once, on the main thread.</summary>
    protected virtual void ReleaseResources() { }
}
