using Engine.Rendering.Materials;
using Engine.Rendering.Views;

namespace Client.Worlds.Water;

/// <remarks>Finds the part of the water that a camera sees, and tells the shader its corners.</remarks>
public sealed partial class Ocean
{
    /// <summary>Tells actors whether there is a sea in the picture, in which they may wade: 1 or 0.</summary>
    private const string IsSeen = "ot_IsSeen";

    /// <summary>The grid is laid out as seen from at least this far above the highest wave.</summary>
    private const float LeastView = 10f;

    /// <summary>From one corner of what a camera sees to the next: near ones 0 to 3, far ones 4 to 7.</summary>
    private static readonly (int From, int To)[] Edges = [(0, 1), (1, 2), (2, 3), (3, 0), (4, 5), (5, 6), (6, 7), (7, 4), (0, 4), (1, 5), (2, 6), (3, 7)];

    private static readonly Vector2[] Corners = [new(0f, 0f), new(1f, 0f), new(1f, 1f), new(0f, 1f)];
    private static readonly string[] CornerNames = ["ot_ViewCorner0", "ot_ViewCorner1", "ot_ViewCorner2", "ot_ViewCorner3"];

    private readonly List<Vector3> _seen = []; // where the edges of the view cross the water; reused

    /// <summary>Runs before each camera draws. One that sees no water leaves everything as it is.</summary>
    private void LayOut(Camera camera)
    {
        Shader.SetGlobalFloat(IsSeen, (camera.CullingMask & Layers.MaskOf(GameObject.Layer)) != 0 ? 1f : 0f);
        if (mainCameraOnly && camera != Camera.Main)
            return;
        FindWaterVolumePoints(camera);
        if (_seen.Count == 0)
            return;

        Matrix4x4 projector = ProjectorToWorld(camera);
        if (!Matrix4x4.Invert(projector, out Matrix4x4 view) || !TryFindRange(view * camera.Projection, out Matrix4x4 toWorld))
            return;
        Shader.SetGlobalMatrix("ot_Proj", camera.Projection);
        Shader.SetGlobalMatrix("ot_InvView", projector);
        for (int i = 0; i < Corners.Length; i++)
        {
            Vector3 near = Project(new(Corners[i], -1f), toWorld), far = Project(new(Corners[i], 1f), toWorld);
            Vector3 direction = (far - near).Normalized();
            Vector3 point = direction.Y == 0f ? near : near + direction * ((_height - near.Y) / direction.Y);
            Shader.SetGlobalVector(CornerNames[i], new(Vector3.Transform(point, view), 0f));
        }
    }

    private void FindWaterVolumePoints(Camera camera)
    {
        _seen.Clear();
        Vector3[] corners = [.. camera.FrustumCorners(camera.NearPlane), .. camera.FrustumCorners(camera.FarPlane)];
        foreach ((int from, int to) in Edges)
        {
            IntersectSegment(corners[from], corners[to], _height + _highestWave);
            IntersectSegment(corners[from], corners[to], _height);
        }
    }

    private void IntersectSegment(Vector3 from, Vector3 to, float height)
    {
        float share = (height - from.Y) / (to.Y - from.Y);
        if (share is > 0f and <= 1f)
            _seen.Add(Vector3.Lerp(from, to, share));
    }

    /// <summary>The placement of the projector that the grid comes from: above the camera when that is low, and looking the same way.</summary>
    private Matrix4x4 ProjectorToWorld(Camera camera)
    {
        Vector3 eye = camera.Transform.Position, position = eye with { Y = MathF.Max(eye.Y, _height + _highestWave + LeastView) };
        Vector3 forward = (eye + 5f * camera.Transform.Forward - position).Normalized();
        Vector3 right = Vector3.Cross(Axis.Up, forward);
        right = right.LengthSquared() < 1e-6f ? camera.Transform.Right : right.Normalized(); // of a map it looks straight down
        Vector3 up = Vector3.Cross(forward, right).Normalized();
        return new(right.X, right.Y, right.Z, 0f, up.X, up.Y, up.Z, 0f, -forward.X, -forward.Y, -forward.Z, 0f, position.X, position.Y, position.Z, 1f);
    }

    /// <summary>Finds the way back from shares of the picture that all seen water takes up, 0 to 1, into the world.</summary>
    private bool TryFindRange(Matrix4x4 projection, out Matrix4x4 toWorld)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (Vector3 point in _seen)
        {
            Vector3 projected = Project(point, projection);
            (min, max) = (Vector3.Min(min, projected), Vector3.Max(max, projected));
        }
        Vector3 margin = (max - min) * 0.01f; // waves lift the edge of the grid into the picture
        (min, max) = (min - margin, max + margin);
        Vector2 size = new(max.X - min.X, max.Y - min.Y);
        Matrix4x4 range = new(
            1f / size.X, 0f, 0f, 0f,
            0f, 1f / size.Y, 0f, 0f,
            0f, 0f, 1f, 0f,
            -min.X / size.X, -min.Y / size.Y, 0f, 1f);
        return Matrix4x4.Invert(projection * range, out toWorld);
    }

    private static Vector3 Project(Vector3 point, Matrix4x4 matrix)
    {
        Vector4 projected = Vector4.Transform(new Vector4(point, 1f), matrix);
        return projected.AsVector3() / projected.W;
    }
}
