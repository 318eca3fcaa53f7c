using System.Runtime.InteropServices;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Views;

namespace Engine.Rendering;

/// <summary>Lines that show developers what players don't see, such as areas and paths.</summary>
/// <remarks>They are drawn from <see cref="ScriptComponent.OnDrawGizmos"/>; the main camera shows them over the scene.</remarks>
[ForScripts]
public static class Gizmos
{
    /// <summary>Whether they are drawn at all.</summary>
    public static bool AreShown { get => Now.AreShown; set => Now.AreShown = value; }

    /// <summary>Of the lines that follow.</summary>
    public static Color Color { get => Now.Color; set => Now.Color = value; }

    /// <summary>From the space in which the lines that follow are given into the world.</summary>
    public static Matrix4x4 Matrix { get => Now.Matrix; set => Now.Matrix = value; }

    private static State Now => World.Current.System<State>();

    public static void DrawLine(Vector3 from, Vector3 to)
    {
        AddEnd(from);
        AddEnd(to);
    }

    /// <summary>Draws the edges of a box.</summary>
    public static void DrawWireBox(Vector3 center, Vector3 size)
    {
        for (int corner = 0; corner < 8; corner++) // a bit for each axis: on the lower or the upper side
        {
            for (int axis = 1; axis < 8; axis <<= 1)
            {
                if ((corner & axis) == 0)
                    DrawLine(At(corner), At(corner | axis));
            }
        }

        Vector3 At(int corner) => center + size * (new Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - new Vector3(0.5f));
    }

    /// <summary>Draws a ball as three circles.</summary>
    public static void DrawWireSphere(Vector3 center, float radius)
    {
        const int sides = 24;
        for (int i = 0; i < sides; i++)
        {
            (float sine, float cosine) = MathF.SinCos(MathF.Tau * i / sides);
            (float nextSine, float nextCosine) = MathF.SinCos(MathF.Tau * (i + 1) / sides);
            DrawLine(center + radius * new Vector3(cosine, sine, 0f), center + radius * new Vector3(nextCosine, nextSine, 0f));
            DrawLine(center + radius * new Vector3(0f, cosine, sine), center + radius * new Vector3(0f, nextCosine, nextSine));
            DrawLine(center + radius * new Vector3(sine, 0f, cosine), center + radius * new Vector3(nextSine, 0f, nextCosine));
        }
    }

    /// <summary>Lets all components draw theirs, and hands them to the main camera.</summary>
    internal static void Draw(World world)
    {
        if (!AreShown || Camera.Main is not { } camera)
            return;
        State now = Now;
        now.Ends.Clear();
        now.EndColors.Clear();
        world.RunGizmos();
        now.Lines.Vertices = CollectionsMarshal.AsSpan(now.Ends);
        now.Lines.Colors = CollectionsMarshal.AsSpan(now.EndColors);
        now.Lines.SetIndices([.. Enumerable.Range(0, now.Ends.Count)], MeshTopology.Lines);
        Graphics.Draw(now.Lines, Matrix4x4.Identity, now.Material, camera: camera);
    }

    /// <summary>Each component starts afresh, whatever the one before has set.</summary>
    internal static void DrawFor(ScriptComponent component)
    {
        (Color, Matrix) = (Color.White, Matrix4x4.Identity);
        component.OnDrawGizmos();
    }

    private static void AddEnd(Vector3 point)
    {
        State now = Now;
        now.Ends.Add(Vector3.Transform(point, now.Matrix));
        now.EndColors.Add(now.Color);
    }

    private sealed class State : SceneState
    {
        public readonly List<Vector3> Ends = []; // two for each line
        public readonly List<Color32> EndColors = [];
        public readonly Mesh Lines = new() { Name = "gizmos" };
        public bool AreShown;
        public Color Color = Color.White;
        public Matrix4x4 Matrix = Matrix4x4.Identity;

        public Material Material => field ??= new(Shader.Find("Engine/Gizmos")!);
    }
}
