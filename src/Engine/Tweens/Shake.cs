namespace Engine.Tweens;

/// <summary>Swings to and fro that begin and end at rest. Turning points are made as it goes, since a shake may last for ever.</summary>
internal sealed class Shake(Vector3 strength, float seconds, int vibrations, float randomness, bool fadesOut)
{
    private readonly double _swings = Math.Max(Math.Floor((double)vibrations * seconds), 2d);
    private double _swing = -1d; // the one that the two turning points belong to
    private Vector3 _from, _to;
    private Vector3 _direction = GameRandom.InsideUnitSphere().Normalized();

    /// <summary>How far from rest it is at a moment from 0 to 1.</summary>
    public Vector4 At(float time)
    {
        double phase = Math.Clamp(time, 0f, 1f) * _swings, swing = Math.Min(Math.Floor(phase), _swings - 1d);
        if (swing != _swing)
        {
            // Neighbours have a turning point in common; after a leap nobody sees where the last swing went.
            Vector3? from = swing == _swing + 1d ? _to : null, to = swing == _swing - 1d ? _from : null;
            _from = from ?? TurningPoint(swing);
            _to = to ?? TurningPoint(swing + 1d);
            _swing = swing;
        }
        return Vector3.Lerp(_from, _to, Easing.Apply(Ease.InOutSine, (float)(phase - swing))).AsVector4();
    }

    private Vector3 TurningPoint(double number)
    {
        if (number <= 0d || number >= _swings)
            return Vector3.Zero;
        Vector3 axis = GameRandom.InsideUnitSphere().Normalized();
        _direction = Rotations.AngleAxis(GameRandom.Range(-randomness, randomness), axis).Rotate(-_direction);
        return _direction * strength * (fadesOut ? (float)(1d - number / _swings) : 1f);
    }
}
