using Client.Worlds.Ground;
using Engine.Rendering.Materials;
using Engine.Scene.Saving;

namespace Tools.Maps;

/// <summary>Shows the walkable ground as it is at the moment.</summary>
[Unread("ObstaclesSize")]
public abstract class NavView : ScriptComponent
{
    private const string ObjectName = "Dbg Render Mesh";

    /// <summary>Metres that the picture is lifted: in places it lies a little below the ground that is drawn.</summary>
    private const float Lift = 0.35f;

    public Material? debugMaterial;
    public Color meshColor = new(109f / 255f, 144f / 255f, 145f / 255f, 200f / 255f);

    /// <summary>Metres between the points of the ground that tests walk to.</summary>
    public float MapAcc = 0.1f;

    protected DebugMeshBuilder meshBuilder { get; } = new();

    public override void OnStart()
        => meshBuilder.CreateRenderObject(ObjectName, debugMaterial).Transform.Position = Lift * Axis.Up;

    public override void OnFrame()
    {
        NavNative.UpdateObstacle();
        ShowRecastNavmesh(meshBuilder);
    }

    public override void OnDisable() => NavNative.ReleaseExplorer();

    /// <summary>For buttons of tools.</summary>
    public void DebugViewUpdate() => ShowRecastNavmesh(meshBuilder);

    public virtual void ShowRecastNavmesh(DebugMeshBuilder builder)
    {
        builder.Clear();
        float[] corners = new float[NavNative.GetVertexBufferSize()];
        NavNative.GetVertexBuffer(corners);
        for (int i = 0; i < corners.Length; i += 9)
            builder.AddTriangle(new(new(corners.AsSpan(i)), new(corners.AsSpan(i + 3)), new(corners.AsSpan(i + 6)), meshColor));
        builder.Rebuild();
    }
}
