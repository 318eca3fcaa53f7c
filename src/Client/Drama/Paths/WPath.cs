using System.Runtime.InteropServices;

namespace Client.Drama.Paths;

/// <summary>A smooth path through its children, with a speed and a field of view for each point on it.</summary>
/// <remarks>A place is a parameter from 0 to 1, a speed is what that gains in a second.</remarks>
[Unread("mPointsPos", "mPointsForward", "mPointsUp", "mTimes", "mTimesToNextSpeed", "mFovValues", "mPointPercents", "mSpeeds", "mSpeedAtPoints", "mFovs")]
public class WPath : ScriptComponent
{
    /// <summary>Degrees.</summary>
    public const float s_defaultFov = 60f;

    /// <summary>Seconds. Less would be a speed that carries past all that follows.</summary>
    private const float ShortestTime = 0.02f;

    /// <summary>The speed at the start; below 0 for that of the first part of the path.</summary>
    public float mInitSpeed = -1f;

    private readonly List<Point> _points = [];

    // Curves through the points. Each speed has its place in front, and each field of view stands alone.
    private readonly List<Vector3> _speeds = [], _speedAtPoints = [];
    private Vector3[] _positions = [], _forwards = [], _ups = [], _fovs = [];

    private float[]? _percents;

    public override void OnCreate() => InitPathPoints();

    public Vector3[] GetPointsPos() => [.. _positions];

    public Vector3[] GetPointsForward() => [.. _forwards];

    public Vector3[] GetPointsUp() => [.. _ups];

    /// <summary>Places with the speeds there, which are y.</summary>
    public Vector3[] GetSpeeds() => [.. _speeds];

    /// <summary>As <see cref="GetSpeeds"/>, for the points alone.</summary>
    public Vector3[] GetSpeedAtPoints() => [.. _speedAtPoints];

    /// <summary>The fields of view at the points, which are x.</summary>
    public Vector3[] GetFovs() => [.. _fovs];

    /// <summary>The places of the points; none with fewer than two.</summary>
    public float[]? GetPointPercents() => _percents;

    public float GetPointPercent(int index) => _percents![index];

    public float GetTime(int index) => _points[index].Time;

    /// <summary>Reads the points as they stand now.</summary>
    public void InitPathPoints()
    {
        _points.Clear();
        foreach (Transform child in Transform.Children)
        {
            WPathPoint point = child.GameObject.GetOrAddComponent<WPathPoint>();
            _points.Add(new(child.Position, child.Forward, child.Up, point.mFov, point.mTime, point.mTimeToNextSpeed));
        }
        CalcData();
    }

    /// <summary>Puts a point before the first, such as where the camera is now.</summary>
    public void AddInitPoint(Vector3 position, Vector3 forward, Vector3 up, float fov)
    {
        _points.Insert(0, new(position, forward, up, fov, Time: 0f, TimeToNextSpeed: -1f));
        CalcData();
    }

    /// <summary>Works out the curves.</summary>
    public void CalcData()
    {
        _positions = [.. _points.Select(point => point.Position)];
        _forwards = [.. _points.Select(point => point.Forward)];
        _ups = [.. _points.Select(point => point.Up)];
        _speeds.Clear();
        _speedAtPoints.Clear();
        int count = _points.Count;
        if (count < 2)
        {
            _percents = null;
            _fovs = [];
            return;
        }
        int steps = 20 * count, stepsEach = steps / (count - 1);
        _percents = [.. Enumerable.Range(0, count).Select(i => i == count - 1 ? 1f : (float)(i * stepsEach) / steps)];
        CalcSpeeds(_percents);
        _fovs = [.. _points.Select(point => new Vector3(point.Fov < 0f ? s_defaultFov : point.Fov, 0f, 0f))];
    }

    internal bool HasCurve => _percents is not null;

    internal Vector3 PositionAt(float fraction) => Spline.Evaluate(_positions, fraction);

    internal Vector3 ForwardAt(float fraction) => Spline.Evaluate(_forwards, fraction);

    internal Vector3 UpAt(float fraction) => Spline.Evaluate(_ups, fraction);

    internal float FovAt(float fraction) => Spline.Evaluate(_fovs, fraction).X;

    /// <remarks>Between a very fast and a slow part the curve swings below 0, where a move would never end.</remarks>
    internal float SpeedAt(float fraction)
    {
        int section = Spline.SectionAt(_speeds.Count, fraction);
        float slower = MathF.Min(_speeds[section].Y, _speeds[section + 1].Y);
        return MathF.Max(Spline.Evaluate(CollectionsMarshal.AsSpan(_speeds), fraction).Y, slower / 2f);
    }

    private void CalcSpeeds(float[] percents)
    {
        _speeds.Add(default);
        _speedAtPoints.Add(default);
        for (int i = 1; i < percents.Length; i++)
        {
            float fraction = percents[i] - percents[i - 1], time = MathF.Max(_points[i].Time, ShortestTime), toNextSpeed = _points[i - 1].TimeToNextSpeed;
            if (toNextSpeed >= 0f)
                _speeds.Add(new(percents[i - 1] + fraction * toNextSpeed / time, fraction / time, 0f));
            _speeds.Add(new(percents[i], fraction / time, 0f));
            _speedAtPoints.Add(_speeds[^1]);
        }
        _speeds[0] = _speedAtPoints[0] = mInitSpeed < 0f ? _speeds[1] : new(0f, mInitSpeed + 0.01f, 0f);
    }

    /// <inheritdoc cref="WPathPoint"/>
    private readonly record struct Point(Vector3 Position, Vector3 Forward, Vector3 Up, float Fov, float Time, float TimeToNextSpeed);
}
