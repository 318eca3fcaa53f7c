using System.Runtime.InteropServices;

namespace Engine.Rigs;

/// <summary>A smooth way through this object's children, for a <see cref="DollyCart"/>. On it one also turns as they do.</summary>
public sealed class DollyTrack : Component
{
    /// <summary>Measured pieces between two points.</summary>
    private const int Pieces = 16;

    // As seen from this object, which may move.
    private readonly List<Vector3> _positions = [], _forwards = [], _ups = [];

    /// <summary>In metres; 0 with fewer than two points.</summary>
    public float Length => Lengths is [.., var last] ? last : 0f;

    /// <summary>How far it is to the end of each piece.</summary>
    private float[] Lengths => field ??= Measure();

    /// <summary>Puts something on the track.</summary>
    /// <param name="rider">What is to stand there.</param>
    /// <param name="distance">Metres from the beginning.</param>
    public void Place(Transform rider, float distance)
    {
        float[] lengths = Lengths;
        if (lengths.Length == 0)
            return;
        int piece = Array.BinarySearch(lengths, distance);
        piece = Math.Min(piece < 0 ? ~piece : piece, lengths.Length - 1);
        float from = piece > 0 ? lengths[piece - 1] : 0f, length = lengths[piece] - from;
        float t = (piece + (length > 0f ? Scalar.Clamp01((distance - from) / length) : 0f)) / lengths.Length;
        rider.Position = Transform.TransformPoint(At(_positions, t));
        rider.Rotation = Transform.Rotation * Rotations.Look(At(_forwards, t), At(_ups, t));
    }

    private float[] Measure()
    {
        foreach (Transform point in Transform.Children)
        {
            _positions.Add(point.LocalPosition);
            _forwards.Add(point.LocalRotation.Rotate(Axis.Forward));
            _ups.Add(point.LocalRotation.Rotate(Axis.Up));
        }
        float[] lengths = _positions.Count < 2 ? [] : new float[(_positions.Count - 1) * Pieces];
        float distance = 0f;
        for (int i = 0; i < lengths.Length; i++)
            lengths[i] = distance += Vector3.Distance(At(_positions, (float)i / lengths.Length), At(_positions, (i + 1f) / lengths.Length));
        return lengths;
    }

    private static Vector3 At(List<Vector3> points, float t) => Spline.Evaluate(CollectionsMarshal.AsSpan(points), t);
}
