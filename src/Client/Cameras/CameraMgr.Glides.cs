using Engine.Tweens;

namespace Client.Cameras;

/// <remarks>Acts look at their performers from elsewhere: on a stage they move the rig, else the player's own view.</remarks>
public sealed partial class CameraMgr
{
    private Tween? _glide;
    private object? _mover; // what has moved the view last; only that sends it home
    private Vector3 _viewpoint; // where acts want the player's view to stand
    private float _viewpointShare; // 0: it stands in its own place

    /// <summary>Where the picture looks, apart from shaking.</summary>
    internal Vector3 Forward => IsDriven ? _camera!.Transform.Forward : _rig.Exists() ? _rig.Forward : Axis.Forward;

    /// <param name="mover">The event of an act that wants it.</param>
    internal void GlideTo(object mover, Vector3 position, float seconds)
    {
        _mover = mover;
        if (_viewpointShare == 0f)
            _viewpoint = position;
        Glide(position, 1f, position, seconds);
    }

    /// <param name="mover">The event of an act that wants it.</param>
    /// <param name="home">Where the rig belongs. The player's own view finds home by itself.</param>
    internal void GlideHome(object mover, Vector3 home, float seconds)
    {
        _mover = mover;
        Glide(_viewpoint, 0f, home, seconds);
    }

    /// <summary>An event is over. The view stays where another one has taken it meanwhile.</summary>
    internal void ComeHome(object mover, Vector3 home)
    {
        if (mover != _mover)
            return;
        _glide?.Kill();
        _viewpointShare = 0f;
        if (IsDriven || !_rig.Exists())
            return;
        _rig.Position = home;
        _push.IfExists()?.RestHere();
    }

    /// <summary>Adds to the player's own view what acts do to it.</summary>
    internal void Adjust(Transform view)
    {
        view.Position = VectorMath.Lerp(view.Position, _viewpoint, _viewpointShare);
        Shake(view);
    }

    private void Glide(Vector3 viewpoint, float share, Vector3 rigPosition, float seconds)
    {
        _glide?.Kill();
        if (IsDriven)
            _glide = new(this, () => new(_viewpoint, _viewpointShare), value => (_viewpoint, _viewpointShare) = (new(value.X, value.Y, value.Z), value.W),
                new(viewpoint, share), seconds);
        else if (_rig.Exists())
            _glide = Tween.Move(_rig, rigPosition, seconds);
    }
}
