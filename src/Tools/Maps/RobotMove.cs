using Client.Worlds.Ground;
using Engine;
using Engine.Collisions;
using Engine.Scene.Saving;

namespace Tools.Maps;

/// <summary>Walks for ever between points of the ground, and logs each place where it would fall through it.</summary>
[Unread("roadpoint", "min", "max", "atpoint", "endpos", "pathlist")]
public sealed class RobotMove : ScriptComponent
{
    /// <summary>Metres a frame.</summary>
    private const float Step = 0.1f;

    /// <summary>On the ground, this close to a point is there.</summary>
    private const float There = 5.315837e-05f;

    /// <summary>Points that it looks at in a frame before it gives up until the next.</summary>
    private const int MostTries = 100;

    private const float High = 5000f;

    /// <summary>Where it may go, such as the points of a <see cref="NavSample"/>; it never goes to the last one.</summary>
    public List<Vector3> PathMap = [];

    private readonly Random _random = new();

    /// <summary>What is left of the way; the first point is the one left last.</summary>
    public List<Vector3> pathlist { get; } = [];

    /// <summary>Where there was no ground.</summary>
    public HashSet<Vector3> ErrorPoint { get; } = [];

    /// <summary>The point that was passed last.</summary>
    public Vector3 endpos { get; private set; }

    /// <summary>Whether it has reached any point yet.</summary>
    public bool atpoint { get; private set; }

    public override void OnStart() => ChooseDirection();

    public override void OnFrame()
    {
        if (pathlist.Count < 2)
            ChooseDirection();
        else
            AudoMove(pathlist[0], pathlist[1]);
    }

    private void ChooseDirection()
    {
        pathlist.Clear();
        for (int tries = 0; tries < MostTries && PathMap.Count > 1; tries++)
        {
            Vector3 goal = PathMap[_random.Next(PathMap.Count - 1)];
            if (!NavNative.IsValidPoint(goal.X, goal.Y, goal.Z))
                continue;
            pathlist.AddRange(NavNative.FindPath(Transform.Position, goal));
            endpos = Transform.Position;
            return;
        }
    }

    private void AudoMove(Vector3 from, Vector3 to)
    {
        Vector3 position = Transform.Position;
        if (Vector3.Distance(position.Flat(), to.Flat()) < There)
        {
            atpoint = true;
            endpos = from;
            pathlist.RemoveAt(0);
            return;
        }
        position = VectorMath.MoveTowards(position, to, Step);
        if (Physics.RayCast(position with { Y = High }, -Axis.Up, out RayHit hit, 200000f))
            position.Y = hit.Point.Y;
        else if (ErrorPoint.Add(position))
            Log.Warning($"寻路机器人走到这里掉下去了 X{position.X},  Y{position.Y},  Z{position.Z}");
        Transform.Position = position;
    }
}
