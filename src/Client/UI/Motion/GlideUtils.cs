using Client.Lua;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.UI.Motion;

/// <summary>Lets scripts move, turn, fade and type things over some time.</summary>
/// <remarks>Durations are in seconds. A script function is called once, also for an event that comes again.</remarks>
[ForScripts]
public static class GlideUtils
{
    private const int Endless = -1; // loops

    public static Tween Move(Transform target, Vector3 position, float duration)
        => Tween.Move(Checked(target), position, duration);

    public static Tween LocalMove(Transform target, Vector3 position, float duration)
        => Tween.MoveLocal(Checked(target), position, duration);

    public static Tween Scale(Transform target, Vector3 scale, float duration) => Tween.Scale(Checked(target), scale, duration);

    public static void ScaleY(RectTransform target, float scale, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.ScaleY(Checked(target, callback), scale, duration), callback);

    /// <summary>Turns each Euler angle by itself, also further than once round.</summary>
    public static Tween Rotate(Transform target, Vector3 angles, float duration)
        => SetEase(Tween.Rotate(Checked(target), angles, duration), Ease.Linear);

    public static void ShakePosition(Transform target, float strength, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.ShakePosition(Checked(target, callback), new(strength), duration), callback);

    public static Tween ShakeRotation(Transform target, Vector3 strength, float duration, int vibrato, float randomness)
        => Tween.ShakeRotation(Checked(target), strength, duration, vibrato, randomness);

    public static Tween? Jump(Transform target, Vector3 position, float duration, float power, int jumps, LuaFunctionRef? callback)
        => AddOnComplete(Tween.Jump(Checked(target, callback), position, power, jumps, duration), callback);

    public static Tween? AnchorPos(RectTransform target, Vector2 position, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.MoveAnchored(Checked(target, callback), position, duration), callback);

    public static Tween? AnchorX(RectTransform target, float x, float duration, LuaFunctionRef? callback)
        => AddOnComplete(SetEase(Tween.MoveAnchoredX(Checked(target, callback), x, duration), Ease.Linear), callback);

    public static Tween? AnchorY(RectTransform target, float y, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.MoveAnchoredY(Checked(target, callback), y, duration), callback);

    public static Tween? AnchorWorldPos(RectTransform target, Vector3 position, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Move(target, position, duration), callback);

    public static Tween? SizeDelta(RectTransform target, Vector2 size, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.Resize(Checked(target, callback), size, duration), callback);

    /// <summary>Scrolls up and down, or to the sides where the view can't.</summary>
    public static Tween? NormalizedPos(ScrollRect target, float position, float duration, LuaFunctionRef? callback)
        => AddOnComplete(SetEase(Tween.Scroll(Checked(target, callback), position, duration), Ease.Linear), callback);

    /// <param name="target">The image.</param>
    /// <param name="amount">From 0 to 1.</param>
    /// <param name="duration">Of one loop.</param>
    /// <param name="loops">-1: back and forth without end; else each loop adds to the last.</param>
    /// <param name="callback">Called at the end.</param>
    public static Tween? FillAmount(Image target, float amount, float duration, int loops, LuaFunctionRef? callback)
    {
        Tween tween = Loop(Tween.Fill(Checked(target, callback), amount, duration), loops);
        return AddOnComplete(SetEase(tween, loops == Endless ? Ease.Linear : Ease.OutQuad), callback);
    }

    /// <param name="target">The slider.</param>
    /// <param name="value">Between its ends.</param>
    /// <param name="duration">Of one loop.</param>
    /// <param name="loops">-1: back and forth without end; else each loop adds to the last.</param>
    /// <param name="callback">Called at the end of the first loop.</param>
    public static Tween? SliderValue(Slider target, float value, float duration, int loops, LuaFunctionRef? callback)
        => Attach(SetEase(Loop(Tween.Slide(Checked(target, callback), value, duration), loops), Ease.Linear), TweenEvent.OnStep, callback);

    /// <summary>Fades an object with everything below it.</summary>
    public static Tween? Fade(Transform target, float alpha, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.Fade(Checked(target, callback).GameObject.GetOrAddComponent<CanvasGroup>(), alpha, duration), callback);

    /// <summary>Writes a text letter by letter.</summary>
    public static Tween? DoText(Text target, string text, float duration, LuaFunctionRef? callback)
        => AddOnComplete(Tween.Type(Checked(target, callback), text ?? "", duration), callback);

    public static TweenSequence GetSequence() => new();

    public static TweenSequence? Append(TweenSequence? sequence, Tween? tween)
        => sequence is null || tween is null ? sequence : sequence.Append(tween);

    public static TweenSequence? AppendInterval(TweenSequence? sequence, float seconds) => sequence?.AppendPause(seconds);

    public static TweenSequence? AppendCallback(TweenSequence? sequence, LuaFunctionRef? callback)
    {
        if (callback is not null && sequence is { IsAlive: true })
            TweenCallbacks.Of(sequence).Append(sequence, callback);
        else
            callback?.Release();
        return sequence;
    }

    public static Tween? AddOnComplete(Tween? tween, LuaFunctionRef? callback) => Attach(tween, TweenEvent.OnComplete, callback);

    /// <param name="tween">None is allowed.</param>
    /// <param name="name">"OnComplete", "OnUpdate", "OnStep", "OnStart", "OnPlay", "OnRewind" or "OnKill"; others attach nothing.</param>
    /// <param name="callback">Replaces an earlier one for the event.</param>
    public static Tween? AddEvent(Tween? tween, string? name, LuaFunctionRef? callback)
    {
        if (name is not null && Enum.IsDefined(typeof(TweenEvent), name))
            return Attach(tween, Enum.Parse<TweenEvent>(name), callback);
        callback?.Release();
        return tween;
    }

    /// <summary>Adds an event to one of the ready-made tweens of an object.</summary>
    public static void SetEvent(TweenAnimation? animation, string? id, string? name, LuaFunctionRef? callback)
        => AddEvent(animation.Exists() ? animation.Tweens.FirstOrDefault(tween => tween.Id == id) : null, name, callback);

    public static Tween SetLoop(Tween tween, int loops, LoopKind kind)
    {
        SetLoops(tween, loops);
        tween.LoopKind = kind;
        return tween;
    }

    public static void SetLoops(Tween? tween, int loops) => tween?.Loops = loops;

    public static Tween SetEase(Tween tween, Ease ease)
    {
        tween.Ease = ease;
        return tween;
    }

    /// <summary>Leaves every tween running; scripts call it all the same.</summary>
    public static void Kill(Transform? target) { }

    private static Tween Loop(Tween tween, int loops)
        => SetLoop(tween, loops, loops == Endless ? LoopKind.Yoyo : LoopKind.Incremental);

    private static Tween? Attach(Tween? tween, TweenEvent what, LuaFunctionRef? callback)
    {
        if (tween is not { IsAlive: true })
            callback?.Release();
        else if (callback is null)
            TweenCallbacks.Remove(tween, what);
        else
            TweenCallbacks.Of(tween).Set(tween, what, callback);
        return tween;
    }

    /// <summary>A destroyed target only ends its tween; a missing one is the script's mistake.</summary>
    private static T Checked<T>(T? target, LuaFunctionRef? callback = null) where T : Component
    {
        if (target is not null)
            return target;
        callback?.Release();
        throw new LuaException("there is nothing to animate: the target is nil");
    }
}
