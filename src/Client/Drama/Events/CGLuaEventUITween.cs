/*
 * Holds a tween paused from init until the event begins, then watches it on each update and
 * finishes the event once the tween is disabled or gone. Scripts may redirect the tween to another
 * transform through SetTweenTransform, which needs mTweener to be set already.
 */
using Client.Lua;
using Engine.WKit.Tweens;

namespace Client.Drama.Events;

/// <summary>Plays a tween of the interface, which stands still until then.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CGLuaEventUITween : CGLuaEvent
{
    /// <summary>When unset, the first one of this object.</summary>
    public WKTweener? mTweener;

    public string id = "";

    protected override (string Name, ScriptValue Value)[] Params => [("id", id)];

    /// <summary>Lets the tween move, turn or scale something else.</summary>
    [ForScripts]
    public void SetTweenTransform(Transform? target)
    {
        if (!target.Exists())
            return;
        // Tweens of other kinds, or none at all, are left as they are without a message.
        switch (mTweener)
        {
            case WKTweenPosition position:
                position.CachedTransform = target;
                break;
            case WKTweenRotation rotation:
                rotation.CachedTransform = target;
                break;
            case WKTweenScale scale:
                scale.CachedTransform = target;
                break;
        }
    }

    protected override void OnInit()
    {
        mTweener ??= GetComponent<WKTweener>();
        if (mTweener is null)
            Log.Warning($"{this} has nothing to play");
        else
            mTweener.m_Pause = true;
    }

    protected override void OnBegin()
    {
        if (mTweener.Exists())
            (mTweener.m_Pause, mTweener.Enabled) = (false, true);
        base.OnBegin();
    }

    protected override void OnUpdate()
    {
        // Also true when no tween was found, so such an event ends at its first update instead of
        // holding up the drama.
        if (!mTweener.Exists() || !mTweener.Enabled)
            Finish();
    }
}
