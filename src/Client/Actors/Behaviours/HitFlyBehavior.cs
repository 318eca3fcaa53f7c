using Client.Core;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Throws a struck actor: up, towards a place, and down to the ground there. More strikes on the way lift it higher.</summary>
/// <remarks>It stays with the actor after the landing and keeps its shadow on the ground.</remarks>
public sealed class HitFlyBehavior() : ObjectBehavior(ObjectBehaviorKind.HitFly)
{
    /// <summary>Metres above the ground under the middle of the flight.</summary>
    private const float HighestTop = 3.5f;

    /// <summary>Metres that another strike of the same height adds.</summary>
    private const float JuggleLift = 0.2f;

    /// <summary>Metres below the start at which a flight ends where there is no ground.</summary>
    private const float Abyss = 10f;

    /// <summary>Metres of the shadow above the ground.</summary>
    private const float ShadowHeight = 0.1f;

    private Vector3 _start;
    private Vector3 _landing;
    private float _top;
    private float _riseTime;
    private float _fallTime;
    private float _riseFactor;
    private float _fallFactor;
    private float _slideTime;
    private float _elapsed;
    private bool _slides;
    private bool _flies;
    private Transform? _shadow;

    public override bool TakesNews => true;

    private float FlightTime => _riseTime + _fallTime;

    /// <summary>Throws an actor, or throws it higher. A strike that does neither to it changes nothing.</summary>
    /// <param name="landing">Where it comes down.</param>
    /// <param name="riseTime">Seconds up.</param>
    /// <param name="fallTime">Seconds down.</param>
    /// <param name="riseFactor">How steep it goes up; 1 reaches the top at the end of the rise.</param>
    /// <param name="fallFactor">How long it stays up.</param>
    /// <param name="slideTime">Seconds to the place of the landing.</param>
    /// <param name="height">Metres up; 0 only slides an actor that stands.</param>
    /// <param name="callback">Called at the end.</param>
    public static void Strike(
        VXObjectComponent actor, Vector3 landing, float riseTime, float fallTime, float riseFactor, float fallFactor, float slideTime, float height,
        ObjectComponentCallback? callback)
    {
        if (height > 0f || (!actor.InFly && !(landing - actor.Transform.Position).Flat().IsZero()))
            actor.Begin<HitFlyBehavior>(callback)?.Init(landing, riseTime, fallTime, riseFactor, fallFactor, slideTime, height);
        else
            callback?.Invoke(ObjectBehaviorEndReason.Cleared);
    }

    /// <summary>Whoever ends a flight half-way takes the actor down; it may be thrown anew.</summary>
    public override void Finish(bool isReplaced) => Land();

    protected override bool GoOn(Transform body, float seconds)
    {
        _elapsed += seconds;
        if (_slides)
            Slide(body);
        if (_flies)
            Fly(body);
        _shadow.IfExists()?.LocalPosition = new(0f, Owner!.InFly ? ShadowHeight - HeightAboveGround() : ShadowHeight, 0f);
        return false;
    }

    private void Init(Vector3 landing, float riseTime, float fallTime, float riseFactor, float fallFactor, float slideTime, float height)
    {
        _start = Body!.Position;
        _landing = landing with { Y = LandingHeight(landing, _start.Y - Abyss) };
        (_riseTime, _fallTime, _riseFactor, _fallFactor) = (MathF.Max(riseTime, 0f), MathF.Max(fallTime, 0f), riseFactor, fallFactor);
        (_slideTime, _slides) = (slideTime, !(landing - _start).Flat().IsZero());
        (_elapsed, _flies) = (0f, height > 0f);
        _top = MathF.Max(RaiseTop(height), _start.Y);
        if (!_shadow.Exists())
            _shadow = CommonUtil.FindDeep(Body, "entity_shadow_panel");
    }

    private void Slide(Transform body)
    {
        _slides = _elapsed < _slideTime;
        Vector3 position = _slides ? Vector3.Lerp(_start, _landing, _elapsed / _slideTime) : _landing;
        body.Position = position with { Y = body.Position.Y };
    }

    private void Fly(Transform body)
    {
        _flies = _elapsed < FlightTime;
        if (_flies)
            Owner!.InFly = true;
        else
            Land();
        float height = !_flies ? _landing.Y
            : _elapsed <= _riseTime ? Curve(_start.Y, _riseFactor, _elapsed / _riseTime)
            : Curve(_landing.Y, _fallFactor, (FlightTime - _elapsed) / _fallTime);
        body.Position = body.Position with { Y = height };
    }

    /// <summary>From a height to the top, slower and slower.</summary>
    private float Curve(float from, float factor, float fraction)
        => from + MathF.Min(factor * (_top - from) * fraction * (2f - fraction), _top - from);

    /// <summary>How high the actor may get, with all strikes of this flight.</summary>
    private float RaiseTop(float height)
    {
        VXObjectComponent owner = Owner!;
        float more = height - owner.HitFlyHeight;
        if (!owner.InFly)
            owner.HitFlyTop = _start.Y + height;
        else
            owner.HitFlyTop += more > 0.001f ? more : JuggleLift;
        owner.HitFlyHeight = height;
        float riseFraction = FlightTime > 0f ? _riseTime / FlightTime : 1f;
        float ground = LandingHeight(Vector3.Lerp(_start, _landing, riseFraction), _start.Y);
        return owner.HitFlyTop = MathF.Min(ground + HighestTop, owner.HitFlyTop);
    }

    private void Land()
    {
        if (Owner is { } owner)
            (owner.InFly, owner.HitFlyHeight, owner.HitFlyTop) = (false, 0f, 0f);
    }

    private float HeightAboveGround()
    {
        Vector3 position = Body!.Position;
        return GroundProbe.FindGround(position, out float ground) ? position.Y - ground : 0f;
    }

    private static float LandingHeight(Vector3 position, float otherwise)
        => GroundProbe.FindGround(position, out float height) || GroundProbe.FindGround(position, out height, "Ground") ? height : otherwise;
}
