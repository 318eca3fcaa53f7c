/*
 * Turns the host player's entry into a box volume into a call to the scripts. OnTriggerEnter
 * filters the collider, FireAction decides on delay and repetition, and Tell passes the kind and
 * this trigger to SceneActionMgr. A volume that is switched off marks a trigger as used up, but
 * only OnTriggerEnter checks that, so calling FireAction directly still fires.
 */
using Client.Core;
using Engine.Animation;
using Engine.Collisions;
using Engine.Rendering;

namespace Client.Drama.Triggers;

/// <summary>A place where something happens when the player comes.</summary>
[ForScripts]
[Requires(typeof(BoxCollider))]
public sealed class SceneActionTrigger : ScriptComponent
{
    [Saved] internal bool _once;
    [Saved] internal int _id; // for the scripts

    private BoxCollider _volume = null!; // there from the start

    [Saved]
    public SceneActionKind eventOnEnter { get; internal set; } = SceneActionKind.Kind2;

    /// <summary>Seconds.</summary>
    [Saved]
    public float delay { get; internal set; }

    /// <summary>Doesn't wait.</summary>
    [Saved]
    public bool plotTigger { get; internal set; }

    public int id => _id;

    // For the scripts.
    [Saved] public float parmFloat { get; private set; }
    [Saved] public string parmStr { get; private set; } = "";
    [Saved] public GameObject? parmGmo { get; private set; }
    [Saved] public ClipPlayer? parmAnima { get; private set; }
    [Saved] public Transform? parmTrans { get; private set; }
    [Saved] public Vector3 parmPos { get; private set; }

    public override void OnCreate()
    {
        _volume = GetComponent<BoxCollider>()!;
        _volume.IsTrigger = _volume.Enabled = true;
        GameObject.Layer = GameLayers.HostPlayer;
    }

    public override void OnTriggerEnter(Collider other)
    {
        if (_volume.Enabled && other.GameObject == SceneActionMgr.instance.hostPlayer) // he may have several colliders
            FireAction();
    }

    public override void OnDrawGizmos()
    {
        if (eventOnEnter == SceneActionKind.AtPoint)
            Gizmos.DrawWireSphere(parmPos, 1f);
    }

    /// <summary>Does what the player's coming does.</summary>
    public void FireAction()
    {
        // Returns before the volume is switched off, so a trigger without an action isn't used up.
        if (eventOnEnter == SceneActionKind.None)
            return;
        bool isLast = _once && eventOnEnter != SceneActionKind.Lasting;
        // Without _once, each entry during a delay starts a wait of its own and is told
        // separately.
        if (delay > 0f && !plotTigger)
            StartRoutine(Wait.Then(delay, Tell));
        else
            Tell();
        // Switched off at once, even while a delay still runs, so coming back within it doesn't
        // fire again. Tell may already have run script code, hence the check that the volume still
        // exists.
        if (isLast && _volume.Exists())
            _volume.Enabled = false;
    }

    private void Tell() => SceneActionMgr.instance.TriggleAction(eventOnEnter, this);
}
