using Client.Actors.Motors;
using Client.Fx.Playing;
using Client.Fx.Surfaces;
using Client.Lua;
using Client.Skills.Effects;
using Client.Skills.Reactions;
using Engine.Animation;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Script;

/// <summary>What shows on actors' bodies: throws, shakes, flashes, effects that fly between them.</summary>
public static partial class GameUtil
{
    /// <summary>Carries an object through points, each at its time: seconds from now.</summary>
    [ScriptFunction]
    public static void JumpAction(
        [ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject target,
        [ArgumentError("PlayFlyFx: param 2 must be table")] Vector3[] points,
        [ArgumentError("PlayFlyFx: param 3 must be table")] float[] times)
    {
        if (times.Length > points.Length || (times.Length == 0 && points.Length > 0))
            throw new LuaException($"JumpAction: param 3 must have a time for each point, got {times.Length} for {points.Length}");
        target.AddComponent<JumpMotion>().StartMotion(points, times);
    }

    /// <summary>Lets an effect fly to an object, or without one to a place.</summary>
    /// <param name="effect">What flies; nothing happens when it is gone.</param>
    /// <param name="source">Who throws it.</param>
    /// <param name="target">Where it flies to.</param>
    /// <param name="offset">Where it flies without a target, seen from who throws.</param>
    /// <param name="points">Bend the path.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="exponent">Bends the path over the time.</param>
    /// <param name="ended">Called at the end.</param>
    [ScriptFunction]
    public static void PlayFlyFx(
        [ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject? effect,
        [ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject source,
        object? target,
        [ArgumentError("PlayFlyFx: param 2 must be table")] Vector3 offset,
        [ArgumentError("PlayFlyFx: param 3 must be table")] Vector3[] points,
        [ArgumentError("PlayFlyFx: param 4 must be float")] float seconds,
        [ArgumentError("PlayFlyFx: param 5 must be float")] float exponent,
        [ArgumentError("PlayFlyFx: param 6 must be function")] LuaFunctionRef? ended = null)
        => effect?.AddComponent<SkillFlyFx>().Play(source, target as GameObject, offset, points, seconds, exponent, ended);

    /// <summary>Lifts an actor's model: a time on the curve that tells how high, and whether it rises or only falls. Returns the height.</summary>
    /// <remarks>The curve is that of the tween on the camera that outlines models.</remarks>
    [ScriptFunction(IsLenient = true)]
    public static float SetBlowUpHigh(GameObject model, float time, bool rises)
    {
        if (model.Transform.Parent is not { } actor || GameObject.Find("Model Outline Camera")?.GetComponent<WKTweener>() is not { } tween)
            throw new LuaException("Lua traceback: SetBlowUpHigh needs an actor above the model, and the object \"Model Outline Camera\"");
        float rise = tween.Curve.Evaluate(time), height = model.Transform.Position.Y - actor.Position.Y;
        KnockUpMotionTable.Instance.AddOrUpdate(actor.Name, new(height, rise, time, rises, model));
        return rise;
    }

    /// <summary>Plays the animation of a death, while the body slides to a place.</summary>
    [ScriptFunction]
    public static void AddDieFlyEffect(GameObject body, Vector3 position, string animation)
        => body.GetOrAddComponent<DieFlyEffect>().Play(position, animation);

    /// <summary>Shakes an actor's body, if it is still there: seconds, swelling, radius and number of the circles.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void PlayRoleShake(GameObject? body, float seconds, float swelling, float radius, float circles)
        => body?.GetOrAddComponent<RoleShaker>().Play(seconds, swelling, radius, circles);

    /// <summary>Lets a body be shaken later, from where it stands now.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddRoleShake(GameObject? body) => body?.GetOrAddComponent<RoleShaker>();

    /// <summary>Prepares a body for flashes and tints.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddTweenShaderEffect(GameObject? body) => body?.GetOrAddComponent<TweenShaderEffect>();

    /// <summary>Gives a skin the bones of an object, by their paths; the missing ones are left out.</summary>
    [ScriptFunction]
    public static void RedirectBones(
        [ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject root,
        [ArgumentError(ArgumentErrorAttribute.Traceback)] SkinnedMeshRenderer skin, string[] paths)
    {
        Transform[] bones = [.. paths.Select(path => LuaHelper.FindChild(root, path ?? "")?.Transform).OfType<Transform>()];
        if (bones.Length > 0)
            skin.Bones = bones;
    }

    /// <summary>Sets how fast an animation plays one of its clips.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetAnimationNormalSpeed(object? animation, string clip, float speed)
    {
        if (animation is not ClipPlayer player || !player.Exists())
            return;
        ClipState state = player.GetState(clip) ?? throw new LuaException($"there is no animation {clip}");
        state.Speed = speed;
    }

    /// <summary>
    /// The object of an effect, whose FxOne plays it, or nil when all others are more important. The smaller the priority, the
    /// more important.
    /// </summary>
    [ScriptFunction]
    public static GameObject? RequestFx(string path, int priority = FxCacheMan.UsualPriority)
        => FxCacheMan.Instance.RequestFx(path, priority)?.GameObject;
}
