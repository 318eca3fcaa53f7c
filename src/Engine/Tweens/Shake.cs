namespace Engine.Tweens;

/// <summary>Swings to and fro that begin and end at rest.</summary>
internal sealed class Shake
{
    private readonly Vector3[] _turningPoints;

    public Shake(Vector3 strength, float seconds, int vibrations, float randomness, bool fadesOut)
    {
        int count = Math.Max((int)(vibrations * seconds), 2);
        _turningPoints = new Vector3[count + 1]; // the first and the last are zero
        Vector3 direction = GameRandom.InsideUnitSphere().Normalized();
        for (int i = 1; i < count; i++)
        {
            Vector3 axis = GameRandom.InsideUnitSphere().Normalized();
            direction = Rotations.AngleAxis(GameRandom.Range(-randomness, randomness), axis).Rotate(-direction);
            _turningPoints[i] = direction * strength * (fadesOut ? 1f - (float)i / count : 1f);
        }
    }

    /// <summary>How far from rest it is at a moment from 0 to 1.</summary>
    public Vector4 At(float time)
    {
        float place = Math.Clamp(time, 0f, 1f) * (_turningPoints.Length - 1);
        int swing = Math.Min((int)place, _turningPoints.Length - 2);
        float way = Easing.Apply(Ease.InOutSine, place - swing);
        return Vector3.Lerp(_turningPoints[swing], _turningPoints[swing + 1], way).AsVector4();
    }
}
