using Engine.Rendering.Materials;

namespace Engine.Rendering.Drawing;

/// <summary>Which part of a <see cref="DrawList"/> is drawn, and how.</summary>
internal readonly struct DrawOptions
{
    public DrawOptions() { }

    public int LastQueue { get; init; } = int.MaxValue;

    /// <summary>Draws everything with this shader instead of the materials' own.</summary>
    public Shader? Replacement { get; init; }

    /// <summary>With a replacement: draws only shaders whose value for this tag is the replacement's. Empty: all.</summary>
    public string ReplacementTag { get; init; } = "";

    /// <summary>Only fills the depth buffer.</summary>
    public bool DepthOnly { get; init; }

    /// <summary>Whether what will be needed suddenly may be tried out, see <see cref="Shader.NextToPrepare"/>.</summary>
    public bool PreparesShaders { get; init; }

    /// <summary>Whether no shadow is to be seen, see <see cref="Shader.LeaveOutShadows"/>.</summary>
    public bool IsWithoutShadows { get; init; }

    /// <summary>Whether other cores compile what that needs.</summary>
    public bool CompilesShadows { get; init; }

    /// <inheritdoc cref="DrawCommand.MayWait"/>
    public bool MayWait { get; init; }

    public ShaderFeatures Features { get; init; } = ShaderFeatures.All;

    public Vector3 CameraPosition { get; init; }
}
