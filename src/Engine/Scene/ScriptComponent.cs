using System.Collections;
using Engine.Collisions;
using Engine.Rendering;

namespace Engine.Scene;

/// <summary>The base of components with behaviour of their own: called each frame, with routines and delayed calls.</summary>
/// <remarks>The engine calls only what a class overrides, so an empty frame call costs nothing.</remarks>
[ForScripts]
public abstract partial class ScriptComponent : Behaviour
{
    /// <summary>The frame lists this component stands in.</summary>
    internal FramePhases ListedIn;

    /// <summary>Whether routines may be running, so that there is something to stop.</summary>
    internal bool HasRoutines;

    private bool _isStarted;

    /// <summary>Runs once, before the first frame call, when the component is enabled by then.</summary>
    public virtual void OnStart() { }

    public virtual void OnFrame() { }

    /// <summary>Runs after all frame calls and after animation has posed the bones.</summary>
    public virtual void OnLateFrame() { }

    /// <summary>Runs at a fixed rate, before each step of the physics.</summary>
    public virtual void OnFixedStep() { }

    /// <summary>Runs when a collider enters a trigger volume of this object, or one of this object enters another's.</summary>
    public virtual void OnTriggerEnter(Collider other) { }

    public virtual void OnTriggerExit(Collider other) { }

    /// <summary>Runs when the pointer comes over a collider of this object.</summary>
    public virtual void OnMouseEnter() { }

    public virtual void OnMouseExit() { }

    /// <summary>Runs when the left mouse button, or the first finger, goes down on a collider of this object.</summary>
    public virtual void OnMouseDown() { }

    /// <summary>Runs when the button that went down on this object is let go, wherever that is.</summary>
    public virtual void OnMouseUp() { }

    /// <summary>Draws with the immediate user interface, on top of everything.</summary>
    public virtual void OnGui() { }

    /// <summary>Draws lines for developers, see <see cref="Gizmos"/>; runs only while those are shown.</summary>
    public virtual void OnDrawGizmos() { }

    /// <summary>Runs when the player leaves the program (true) and comes back (false).</summary>
    public virtual void OnPause(bool isPaused) { }

    public virtual void OnQuit() { }

    /// <summary>Starts a routine; its first step runs inside this call.</summary>
    /// <remarks>
    /// It may yield null (next frame), a <see cref="Wait"/>, an <see cref="IOperation"/>, another <see cref="Routine"/>
    /// or the steps of one. It is disposed when it ends, is stopped, or its object goes inactive or is destroyed.
    /// </remarks>
    public Routine StartRoutine(IEnumerator steps) => World.Current.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => World.Current.Routines.StopAll(this);

    /// <summary>Runs a method once after some seconds of game time (0: next frame), also while the object is inactive.</summary>
    public void CallLater(Action method, float seconds) => World.Current.Delayed.Add(this, method, seconds);

    public bool IsCallPending(Action method) => World.Current.Delayed.IsPending(method);

    public void CancelCall(Action method) => World.Current.Delayed.Cancel(method);

    internal override void JoinFrames() => World.Current.Frames.Join(this, _isStarted);

    protected override void ReleaseResources()
    {
        base.ReleaseResources();
        if (HasRoutines)
            StopAllRoutines();
    }

    /// <summary>Starts the component unless it has been switched off again in the meantime.</summary>
    internal void StartOnce()
    {
        if (_isStarted || !IsActiveAndEnabled || IsDestroyed)
            return;
        _isStarted = true;
        Guard.Run(this, static component => component.OnStart());
        if (IsActiveAndEnabled)
            World.Current.Frames.Join(this, isStarted: true);
    }
}
