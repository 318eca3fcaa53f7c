/*
 * Finds or makes what a draw needs on the card: the compiled program, the mesh buffers, and the
 * textures and values its uniforms read. Shaders, meshes and textures hold their device objects
 * themselves, and each lookup checks that the object belongs to this device, so that those of an
 * earlier device are replaced. ApplyValues runs with the program already in use and binds textures
 * at each draw, but writes other values only if their sources changed. Binding a texture also
 * resolves render targets and uploads changed pixels.
 */
using System.Runtime.InteropServices;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;
using Texture = Engine.Rendering.Textures.Texture;

namespace Engine.Rendering.OpenGL;

/// <remarks>Brings textures, meshes and shaders to the graphics card when they are first drawn, or have changed.</remarks>
public sealed partial class OpenGLDevice
{
    /// <summary>
    /// Indexed by texture unit. It must be cleared whenever textures are bound without going
    /// through Bind, or a needed binding would be skipped.
    /// </summary>
    private readonly GlTexture?[] _boundTextures = new GlTexture?[32];
    /// <summary>
    /// Instance ids of pictures already reported as too large, so that each is logged once and not
    /// with every draw.
    /// </summary>
    private readonly HashSet<int> _refusedTextures = [];
    /// <summary>
    /// The sources and versions behind the values last written to the current program. UseProgram
    /// resets it, because uniform values belong to a program.
    /// </summary>
    private (Material? Material, int Version, PropertySet? Overrides, int OverridesVersion, PropertySet? Globals, int GlobalsVersion) _valuesOf;

    /// <summary>None: it has errors, or other threads still compile it.</summary>
    private GlProgram? ProgramOf(in DrawCommand command, ulong keywords)
    {
        // Keywords that the pass doesn't use are dropped, so they don't lead to equal programs:
        // with used bits 0101, both 0110 and 0100 look up 0100.
        keywords &= command.Shader.UsedKeywords[command.Pass];
        Dictionary<ulong, IDisposable?> programs = command.Shader.Passes[command.Pass].Programs;
        // A stored null is an answer too and is returned without another attempt. Only a program
        // of another device falls through to be made again.
        if (programs.TryGetValue(keywords, out IDisposable? held) && (held is not GlProgram old || old.Device == this))
            return (GlProgram?)held;
        // Compiles here and now unless the pipelines exist and take on the job; in that case the
        // lookup below may find nothing yet, and the result is null.
        if (_pipelines?.Builds(command, keywords) != true)
            programs[keywords] = GlProgram.Compile(this, _gl, command.Shader, command.Pass, keywords);
        _program = null; // compiling has chosen another one
        return programs.GetValueOrDefault(keywords) is GlProgram program && program.Device == this ? program : null; // not the last device's
    }

    private GlMesh MeshOf(Mesh mesh)
    {
        if (mesh.DeviceMesh is not GlMesh held || held.Device != this)
            mesh.DeviceMesh = held = new(this, _gl);
        // Update comes before PointToMesh, which compares the mesh's version and must see the new
        // one.
        held.Update(_gl, mesh);
        _inputs.PointToMesh(held);
        return held;
    }

    internal GlTarget TargetOf(RenderTexture texture)
    {
        if (texture.DeviceTexture is GlTarget held && held.Device == this)
            return held;
        held = GlTarget.Create(this, _gl, texture);
        // Create has bound textures directly, so no recorded binding can be relied on.
        Array.Clear(_boundTextures);
        texture.DeviceTexture = held;
        return held;
    }

    private static PropertyValue FindValue(int id, in DrawCommand command, Vector4 standIn) => command.Material.FindValue(id, command.Overrides, standIn);

    private static Texture FindTexture(int id, in DrawCommand command, ShaderProperty? property)
        => FindValue(id, command, default).Object is Texture texture && texture.Exists()
            ? texture
            : property?.StandInTexture ?? Texture2D.White;

    private void ApplyValues(GlProgram program, in DrawCommand command)
    {
        PropertySet globals = Shader.Globals;
        var source = (command.Material, command.Material.Properties.Version, command.Overrides, command.Overrides?.Version ?? 0, globals, globals.Version);
        // If material, overrides and globals are the same objects at the same versions, the
        // program still holds their values. Missing overrides count as version 0.
        bool isKnown = _valuesOf == source;
        _valuesOf = source;
        foreach (GlUniform uniform in program.Uniforms)
        {
            if (uniform.Unit >= 0) // always: a texture may have new pixels
                Bind(uniform.Unit, FindTexture(uniform.PropertyId, command, uniform.Property), uniform.Type == UniformType.Sampler2DShadow);
            else if (isKnown)
                continue;
            else if (uniform.SizeOf != 0)
            {
                // A texture of 256 x 128 gives (1/256, 1/128, 256, 128): the step from texel to
                // texel, then the size.
                Texture texture = FindTexture(uniform.SizeOf, command, null);
                uniform.Write(_gl, new() { Vector = new(1f / texture.Width, 1f / texture.Height, texture.Width, texture.Height) });
            }
            else
                uniform.Write(_gl, FindValue(uniform.PropertyId, command, uniform.Default));
        }
    }

    private void Bind(int unit, Texture texture, bool comparesDepth)
    {
        if (texture is RenderTexture target)
        {
            GlTarget held = TargetOf(target);
            // Resolving comes before the texture is bound and sampled, or the shader would read
            // the picture from before the last draws.
            held.Finish(_gl);
            Bind(unit, held);
            held.UpdateSampling(_gl, texture, hasMipmaps: false, comparesDepth);
            return;
        }
        Texture2D picture = (Texture2D)texture;
        if (Math.Max(picture.Width, picture.Height) > MaxTextureSize)
        {
            if (_refusedTextures.Add(picture.InstanceId))
                Log.Error($"{picture} is too large for the graphics card: {picture.Width} x {picture.Height}, at most {MaxTextureSize}");
            // White replaces the picture for the rest of the method, so white is what gets
            // created, bound and, if need be, uploaded.
            picture = Texture2D.White;
        }
        GlTexture? known = picture.DeviceTexture as GlTexture;
        bool isNew = known is null || known.Device != this;
        if (isNew)
            picture.DeviceTexture = known = new(this, _gl.GenTexture());
        Bind(unit, known!);
        known!.UpdateSampling(_gl, picture, picture.HasMipmaps, comparesDepth); // first: drivers give room for mipmaps to what may be read through them
        if (isNew || picture.NeedsUpload)
            Upload(picture, known);
    }

    /// <summary>Makes a texture the one of its unit, and that unit the one that other calls mean.</summary>
    private void Bind(int unit, GlTexture texture)
    {
        // The unit is made active even if the texture is already bound there, because the sampling
        // and upload calls that follow act on the active unit.
        _gl.ActiveTexture(TextureUnit.Texture0 + unit);
        if (_boundTextures[unit] == texture)
            return;
        _boundTextures[unit] = texture;
        _gl.BindTexture(TextureTarget.Texture2D, texture.Id);
    }

    private void Upload(Texture2D texture, GlTexture held)
    {
        // Pixels come from the levels the texture has given up or from its own readable bytes.
        // With neither there is nothing to send, as after a change of device.
        if (texture.GivenUp is null && !texture.IsReadable)
        {
            Log.Error($"{texture} gave its pixels to a graphics device that is gone");
            return;
        }
        // A software renderer first compiles how it makes mipmaps, which takes several frames.
        using MipChain? copy = IsSoftware && texture.HasMipmaps && texture.GivenUp is null ? texture.CopyPixels() : null;
        copy?.MakeMipmaps();
        MipChain? levels = texture.GivenUp ?? copy;
        ReadOnlySpan<byte> bytes = levels is null ? texture.Bytes : MemoryMarshal.AsBytes(levels[0]);
        int bytesPerPixel = levels is null ? texture.BytesPerPixel : 4;
        (InternalFormat store, PixelFormat format) = bytesPerPixel switch
        {
            1 => (InternalFormat.R8, PixelFormat.Red),
            3 => (InternalFormat.Rgba8, PixelFormat.Rgb),
            _ => (InternalFormat.Rgba8, PixelFormat.Rgba),
        };
        (int start, int end) = texture.ChangedRows;
        // Same size and format: only the changed rows are replaced. At 256 pixels of 4 bytes a row
        // has 1024 bytes, so rows 10 to 20, the end not included, are 10240 bytes from byte 10240
        // on. An empty range sends nothing.
        if (held.Storage == (texture.Width, texture.Height, bytesPerPixel))
        {
            int row = texture.Width * bytesPerPixel;
            if (start < end)
                _gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, start, (uint)texture.Width, (uint)(end - start), format, PixelType.UnsignedByte, bytes.Slice(start * row, (end - start) * row));
        }
        else
        {
            // A new texture has storage (0, 0, 0) and so comes here, as does one whose size or
            // format changed. All of level 0 is sent, whatever rows have changed.
            held.Storage = (texture.Width, texture.Height, bytesPerPixel);
            _gl.TexImage2D(TextureTarget.Texture2D, 0, store, (uint)texture.Width, (uint)texture.Height, 0, format, PixelType.UnsignedByte, bytes);
            ReadOnlySpan<int> channels = bytesPerPixel == 1
                ? [(int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.Red] // alpha on white
                : [(int)GLEnum.Red, (int)GLEnum.Green, (int)GLEnum.Blue, (int)GLEnum.Alpha];
            // One-byte textures read as (1, 1, 1, value). The others get the plain order back,
            // since the same texture may have held one byte a pixel before.
            _gl.TexParameterI(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleRgba, channels);
        }
        // Without levels the comparison with null is false and the loop doesn't run; the card then
        // makes the mipmaps from level 0 below.
        for (int level = 1; texture.HasMipmaps && level < levels?.LevelCount; level++)
        {
            (int width, int height) = levels.SizeOf(level);
            _gl.TexImage2D<Color32>(TextureTarget.Texture2D, level, store, (uint)width, (uint)height, 0, format, PixelType.UnsignedByte, levels[level]);
        }
        if (texture.HasMipmaps && levels is null)
            _gl.GenerateMipmap(TextureTarget.Texture2D);
        // Comes last, since the changed rows and the given-up levels are read until here.
        texture.NoteUploaded();
    }
}
