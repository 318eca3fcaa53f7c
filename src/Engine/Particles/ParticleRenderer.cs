/*
 * Turns the particles of a ParticleSystem into one mesh when drawn. Draw picks the form: copies of
 * a model, single points, or quads that are plain or stretched. Points are tried only for
 * billboards, and when AddPoints gives up, quads are built for all particles instead. Positions
 * stay in the system's own space, and the matrix in the draw list brings local ones into the
 * world.
 */
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.Particles;

/// <summary>Shows the particles of the <see cref="ParticleSystem"/> beside it.</summary>
[ForScripts]
public sealed class ParticleRenderer : Renderer
{
    private readonly EffectMesh _mesh = new();
    private bool _showsSquares, _hasShownSquares; // at first, or the shader for them would be compiled only when somebody comes near

    public ParticleRenderer() => ShadowCasting = ShadowCasting.Off;

    [Saved]
    public ParticleView View { get; set; }

    /// <summary>The model of each particle when they are models.</summary>
    [Saved]
    public Mesh? Mesh { get; set; }

    /// <summary>How long stretched particles are, in their widths.</summary>
    [Saved]
    public float LengthScale { get; set; } = 1f;

    /// <summary>How much longer stretched particles get with each unit a second.</summary>
    [Saved]
    public float SpeedScale { get; set; } = 0.05f;

    public override Bounds Bounds
    {
        get
        {
            if (System is not { } system)
                return new(Transform.Position, Vector3.Zero);
            Bounds bounds = system.ParticleBounds;
            // ParticleBounds holds only the centres, so the box has to grow by the particles'
            // size. With a largest size of 0.5 and a LengthScale of 3, the extents grow by 0.5 * 3
            // * 2 = 3.
            bounds.Extents += new Vector3(system.LargestSize * MathF.Max(LengthScale, 1f) * 2f);
            return bounds;
        }
    }

    /// <summary>
    /// The lookup is kept while the system exists; without one it is repeated at each call, so a
    /// system that is added later is still found.
    /// </summary>
    private ParticleSystem? System => field.Exists() ? field : field = GetComponent<ParticleSystem>();

    protected internal override void Draw(DrawList list)
    {
        if (System is not { ParticleCount: > 0 } system || list.Camera is not { } camera)
            return;
        Matrix4x4 matrix = system.IsLocal ? Transform.LocalToWorld : Matrix4x4.Identity;
        Material material = SharedMaterial ?? World.Current.System<EffectMaterials>().Dot;
        // Squares count as shown once a later Draw finds the graphics not behind. This is never
        // reset, so from then on billboards try points first.
        _hasShownSquares |= _showsSquares && !Graphics.IsBehind;
        _mesh.Begin();
        if (View == ParticleView.Mesh)
        {
            if (!Mesh.Exists() || Mesh.VertexCount == 0)
                return;
            AddModels(system, Mesh);
        }
        else if (View != ParticleView.Billboard || !_hasShownSquares || !AddPoints(system, material, list, camera, matrix))
        {
            _showsSquares = system.Particles.Length > 0;
            // AddPoints may have given up halfway, so the mesh is begun again, or its points would
            // be mixed with the corners of quads.
            _mesh.Begin();
            // The view as the particles see it, so that a turned emitter changes nothing about them.
            Quaternion toLocal = system.IsLocal ? Quaternion.Inverse(Transform.Rotation) : Quaternion.Identity;
            Quaternion view = toLocal * camera.Transform.Rotation;
            if (View == ParticleView.Stretched)
                AddStretched(system, view.Rotate(Axis.Forward));
            else
                AddBillboards(system, view.Rotate(Axis.Right), view.Rotate(Axis.Up));
        }
        list.Add(new()
        {
            Mesh = _mesh.Mesh,
            Material = material,
            Matrix = matrix,
            SortingOrder = SortingOrder,
            SortPoint = system.ParticleBounds.Center,
            Renderer = this,
        });
    }

    /// <summary>Makes a point of each particle, which is much quicker to draw than a square; false when that can't show them all.</summary>
    private bool AddPoints(ParticleSystem system, Material material, DrawList list, Camera camera, in Matrix4x4 matrix)
    {
        // A point has a single width, so it can't show a matrix that scales unevenly; the list and
        // the shader must support points as well.
        if (list.PointScale == 0f || material.Shader.KeywordBits(ShaderFeatures.Points) == 0 || new BoneData(matrix).IsUneven)
            return false;
        // The length of the matrix's X row is the emitter's scale, 1 for particles in the world.
        // No point may get wider than the device allows or than the shorter side of the picture.
        float scale = list.PointScale * matrix.X.AsVector3().Length(), widest = MathF.Min(Graphics.Device.MaxPointWidth, Math.Min(camera.PixelWidth, camera.PixelHeight));
        // What turns a position into its distance along the view.
        Vector3 forward = camera.Transform.Forward, slope = Vector3.TransformNormal(forward, Matrix4x4.Transpose(matrix));
        // Together with slope this gives the depth of a particle with one dot product, without
        // bringing each position into the world first.
        float start = Vector3.Dot(matrix.Translation - camera.Transform.Position, forward);
        foreach (ref readonly Particle particle in system.Particles)
        {
            system.LookOf(particle, out float size, out Vector4 color);
            float width = size * scale, distance = camera.IsOrthographic ? 1f : start + Vector3.Dot(particle.Position, slope);
            // A point can't turn, so any rotation rules points out. The width on screen is width /
            // distance; multiplying the limit instead avoids the division. With a width of 600 and
            // a limit of 256, a distance of 2 is too near (600 > 512) and 3 is fine (600 < 768).
            // Particles no farther than the near plane may be too wide.
            if (particle.Rotation != 0f || (width > widest * distance && distance > camera.NearPlane))
                return false;
            // The width travels where the corners of quads have their texture coordinates.
            _mesh.Add(particle.Position, new(width, 0f), (Color)color);
        }
        _mesh.EndPoints();
        return true;
    }

    private void AddBillboards(ParticleSystem system, Vector3 right, Vector3 up)
    {
        foreach (ref readonly Particle particle in system.Particles)
        {
            system.LookOf(particle, out float size, out Vector4 color);
            (float sine, float cosine) = particle.Rotation == 0f ? (0f, 1f) : MathF.SinCos(particle.Rotation * Scalar.DegreesToRadians);
            float half = size / 2f;
            // Both axes turn together within the plane of the view: at 90 degrees right becomes
            // up, and up becomes the opposite of right. They are half as long as the sides because
            // AddQuad goes both ways from the centre.
            AddQuad(particle.Position, (right * cosine + up * sine) * half, (up * cosine - right * sine) * half, (Color)color);
        }
        _mesh.EndQuads();
    }

    private void AddStretched(ParticleSystem system, Vector3 forward)
    {
        foreach (ref readonly Particle particle in system.Particles)
        {
            system.LookOf(particle, out float size, out Vector4 color);
            float speed = particle.Velocity.Length();
            // A particle that hardly moves has no usable direction; dividing by its speed could
            // give NaN, so it points up.
            Vector3 direction = speed > 0.0001f ? particle.Velocity / speed : Axis.Up;
            Vector3 side = Vector3.Cross(direction, forward).Normalized();
            // With the default scales, a size of 0.2 and a speed of 10 give 0.2 * 1 + 10 * 0.05 =
            // 0.7.
            float length = size * LengthScale + speed * SpeedScale;
            // The centre lies half a length behind the particle, so the front edge is at its
            // position and the rest trails after it.
            AddQuad(particle.Position - direction * (length / 2f), side * (size / 2f), direction * (length / 2f), (Color)color);
        }
        _mesh.EndQuads();
    }

    private void AddModels(ParticleSystem system, Mesh model)
    {
        ReadOnlySpan<Vector3> vertices = model.Vertices;
        ReadOnlySpan<Vector2> texCoords = model.TexCoords;
        ReadOnlySpan<Color32> colors = model.Colors;
        foreach (ref readonly Particle particle in system.Particles)
        {
            system.LookOf(particle, out float size, out Vector4 tint);
            // The axis to turn about depends on velocity and lifetime, so models tumble
            // differently. A velocity of (0, 0, 2) and a lifetime of 1 give (2, 1, 0). It can't be
            // zero, as the system keeps lifetimes at 0.001 or more.
            Vector3 axis = particle.Velocity == Vector3.Zero ? Axis.Up : new Vector3(particle.Velocity.Z, particle.Lifetime, -particle.Velocity.X);
            Matrix4x4 placement = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(Rotations.AngleAxis(particle.Rotation, axis));
            // Set after scale and rotation are multiplied, so that neither changes the position.
            placement.Translation = particle.Position;
            for (int i = 0; i < vertices.Length; i++)
            {
                Color color = colors.IsEmpty ? (Color)tint : (Color)colors[i] * (Color)tint;
                _mesh.Add(Vector3.Transform(vertices[i], placement), texCoords.IsEmpty ? default : texCoords[i], color);
            }
        }
        _mesh.EndCopies(model);
    }

    /// <summary>
    /// Takes half sides, and adds the corners in order around the quad; EndQuads needs four for
    /// each. Stretched particles have their front at the texture's upper coordinate, 1.
    /// </summary>
    private void AddQuad(Vector3 center, Vector3 right, Vector3 up, Color32 color)
    {
        _mesh.Add(center - right - up, new(0f, 0f), color);
        _mesh.Add(center - right + up, new(0f, 1f), color);
        _mesh.Add(center + right + up, new(1f, 1f), color);
        _mesh.Add(center + right - up, new(1f, 0f), color);
    }
}
