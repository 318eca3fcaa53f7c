using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Skills.Ranges;

/// <summary>Lays a sector or a rectangle flat on the ground, as the mesh of its object.</summary>
/// <remarks>The two shapes face opposite ways, so their material has to show both sides.</remarks>
[ForScripts]
[Requires(typeof(MeshFilter))]
public sealed class SectorArea : ScriptComponent
{
    private const int MostSegments = 1000;

    public MeshAreaKind myMeshType = MeshAreaKind.Rectangle;

    public float radius = 2f;

    /// <summary>Of the sector, from side to side.</summary>
    public float angleDegree = 100f;

    /// <summary>The triangles of the sector.</summary>
    public int segments = 10;

    /// <summary>A sector is built anew when its angle changes by a part of a degree; this is how many parts that has.</summary>
    public int angleDegreePrecision = 1000;

    /// <summary>The same for its radius.</summary>
    public int radiusPrecision = 1000;

    /// <summary>Of the rectangle, along z.</summary>
    public float width = 2f;

    /// <summary>Of the rectangle, along x.</summary>
    public float height = 2f;

    /// <summary>For the tools that save such meshes.</summary>
    public bool isCreateMeshToAsset;

    /// <summary>Whether the mesh follows these values in each frame.</summary>
    public bool isUpdateToChange;

    private MeshFilter? _filter;
    private (float Radius, float Angle, int Segments) _fan; // what the mesh was built from; zeros for the other shape
    private (float Width, float Height) _rectangle;

    public override void OnCreate() => _filter = GetComponent<MeshFilter>();

    public override void OnFrame()
    {
        if (isUpdateToChange)
            CreateMesh();
    }

    /// <summary>Brings the mesh in line with the values.</summary>
    public void CreateMesh()
    {
        if (!_filter.Exists())
            return;
        if (myMeshType == MeshAreaKind.Sector)
            UpdateFan(_filter.Mesh);
        else
            UpdateRectangle(_filter.Mesh);
    }

    private void UpdateFan(Mesh mesh)
    {
        bool isSame = segments == _fan.Segments
            && (int)(angleDegreePrecision * (angleDegree - _fan.Angle)) == 0 && (int)(radiusPrecision * (radius - _fan.Radius)) == 0;
        if (isSame)
            return;
        int count = Math.Clamp(segments, 1, MostSegments);
        Vector3[] corners = new Vector3[count + 2]; // the tip, then the arc
        int[] triangles = new int[3 * count];
        float angle = RangeHelper.ConvertAngle(angleDegree);
        for (int i = 0; i <= count; i++)
        {
            (float sine, float cosine) = MathF.SinCos(angle / 2f - i * angle / count);
            corners[i + 1] = new Vector3(cosine, 0f, sine) * radius;
        }
        for (int i = 0; i < count; i++)
            (triangles[3 * i + 1], triangles[3 * i + 2]) = (i + 1, i + 2);
        Fill(mesh, corners, triangles);
        (_fan, _rectangle) = ((radius, angleDegree, segments), default);
    }

    private void UpdateRectangle(Mesh mesh)
    {
        if ((width, height) == _rectangle)
            return;
        if (!(width > 0f && height > 0f))
        {
            Log.Error("width or height is need big then zero! ");
            return;
        }
        float x = height / 2f, z = width / 2f;
        Fill(mesh, [new(-x, 0f, -z), new(x, 0f, -z), new(x, 0f, z), new(-x, 0f, z)], [0, 1, 3, 1, 2, 3]);
        (_fan, _rectangle) = (default, (width, height));
    }

    private static void Fill(Mesh mesh, Vector3[] corners, int[] triangles)
    {
        mesh.Clear();
        mesh.Vertices = corners;
        mesh.TexCoords = [.. corners.Select(corner => new Vector2(corner.X, corner.Z))];
        mesh.Triangles = triangles;
    }
}
