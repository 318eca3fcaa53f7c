/*
 * Draws a quad after each render whose shader writes 1 through a color mask, with one material
 * kept from first use until destruction.
 */
using Engine.Rendering;
using Engine.Rendering.Materials;

namespace Client.Fx.Screen;

/// <summary>Makes the picture of the camera on its object opaque, for whoever shows it later.</summary>
public sealed class CameraDeAlpha : ScriptComponent
{
    private const string Source = """
        #pragma color-mask 8
        #pragma pass
        #include "effect"
        #ifdef FRAGMENT
        void main() { Result = vec4(1.0); }
        #endif
        """;

    private static readonly Vector3[] Corners = [default, new(0f, 1f, 0f), new(1f, 1f, 0f), new(1f, 0f, 0f)];

    private Material? _material;

    public override void OnAfterRender()
    {
        // Checked at each render, so a material that has been destroyed meanwhile is built anew
        // before the quad needs it.
        if (!_material.Exists())
            _material = new(Shader.FromSource("Hidden/Alpha", Source)!);
        Graphics.DrawQuad(_material, 0, Corners);
    }

    public override void OnDestroy() => _material?.DestroyNow();
}
