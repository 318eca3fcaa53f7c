using System.Collections;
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
    [Saved] internal float _delay; // seconds
    [Saved] internal bool _plotTigger; // doesn't wait
    [Saved] internal SceneActionKind _eventOnEnter = SceneActionKind.Kind2;

    // For the scripts.
    [Saved] internal int _id;
    [Saved] internal float _parmFloat;
    [Saved] internal string _parmStr = "";
    [Saved] internal GameObject? _parmGmo;
    [Saved] internal ClipPlayer? _parmAnima;
    [Saved] internal Transform? _parmTrans;
    [Saved] internal Vector3 _parmPos;

    private BoxCollider _volume = null!; // there from the start

    public SceneActionKind eventOnEnter => _eventOnEnter;

    public float delay => _delay;

    public bool plotTigger => _plotTigger;

    public int id => _id;

    public float parmFloat => _parmFloat;

    public string parmStr => _parmStr;

    public GameObject? parmGmo => _parmGmo;

    public ClipPlayer? parmAnima => _parmAnima;

    public Transform? parmTrans => _parmTrans;

    public Vector3 parmPos => _parmPos;

    public override void OnCreate()
    {
        _volume = GetComponent<BoxCollider>()!;
        _volume.IsTrigger = _volume.Enabled = true;
        GameObject.Layer = GameLayers.HostPlayer;
    }

    public override void OnTriggerEnter(Collider other)
    {
        if (other.GameObject == SceneActionMgr.instance.hostPlayer)
            FireAction();
    }

    public override void OnDrawGizmos()
    {
        if (_eventOnEnter == SceneActionKind.AtPoint)
            Gizmos.DrawWireSphere(_parmPos, 1f);
    }

    /// <summary>Does what the player's coming does.</summary>
    public void FireAction()
    {
        if (_eventOnEnter == SceneActionKind.None)
            return;
        bool isLast = _once && _eventOnEnter != SceneActionKind.Lasting;
        if (_delay > 0f && !_plotTigger)
            StartRoutine(TellLater());
        else
            SceneActionMgr.instance.TriggleAction(_eventOnEnter, this);
        if (isLast && _volume.Exists())
            _volume.Enabled = false;
    }

    private IEnumerator TellLater()
    {
        yield return Wait.Seconds(_delay);
        SceneActionMgr.instance.TriggleAction(_eventOnEnter, this);
    }
}
