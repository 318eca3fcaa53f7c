using System.Runtime.CompilerServices;
using Client.Lua;
using Engine.Tweens;

namespace Client.UI.Motion;

/// <summary>The script functions of a tween. Each is called once; what is left when the tween is over is released.</summary>
internal sealed class TweenCallbacks
{
    private static readonly ConditionalWeakTable<Tween, TweenCallbacks> OfTweens = [];

    private readonly Dictionary<TweenEvent, LuaFunctionRef> _events = [];
    private readonly List<LuaFunctionRef> _steps = [];

    private TweenCallbacks(Tween tween) => tween.Killed = Finish;

    public static TweenCallbacks Of(Tween tween) => OfTweens.GetValue(tween, static tween => new(tween));

    /// <summary>Sets the function for an event, in place of an earlier one.</summary>
    public void Set(Tween tween, TweenEvent what, LuaFunctionRef function)
    {
        if (_events.Remove(what, out LuaFunctionRef? earlier))
            earlier.Release();
        _events.Add(what, function);
        void Fire() => function.CallOnce();
        switch (what)
        {
            case TweenEvent.OnComplete: tween.Completed = Fire; break;
            case TweenEvent.OnUpdate: tween.Updated = Fire; break;
            case TweenEvent.OnStep: tween.StepCompleted = Fire; break;
            case TweenEvent.OnStart: tween.Started = Fire; break;
            case TweenEvent.OnPlay: tween.Played = Fire; break;
            case TweenEvent.OnRewind: tween.Rewound = Fire; break;
            case TweenEvent.OnKill: break; // see Finish
        }
    }

    /// <summary>Takes the function of an event away.</summary>
    public static void Remove(Tween tween, TweenEvent what)
    {
        if (OfTweens.TryGetValue(tween, out TweenCallbacks? callbacks) && callbacks._events.Remove(what, out LuaFunctionRef? function))
            function.Release();
    }

    /// <summary>Makes a function a step of the sequence that these callbacks belong to.</summary>
    public void Append(TweenSequence sequence, LuaFunctionRef function)
    {
        _steps.Add(function);
        sequence.AppendCall(() => function.CallOnce());
    }

    private void Finish()
    {
        if (_events.TryGetValue(TweenEvent.OnKill, out LuaFunctionRef? function))
            function.CallOnce();
        foreach (LuaFunctionRef left in _events.Values.Concat(_steps))
            left.Release();
        _events.Clear();
        _steps.Clear();
    }
}
