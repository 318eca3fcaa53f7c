using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Engine.Rendering.Lighting;

/// <summary>The lightmaps of the running scene; <see cref="Renderer.LightmapIndex"/> counts in this list.</summary>
[ForScripts]
public static class LightmapSettings
{
    private static readonly int ColorId = Shader.PropertyToId("_Lightmap"), DirectionId = Shader.PropertyToId("_LightmapDirection");

    public static Lightmap[] Lightmaps { get => Now.Lightmaps; set => Now.Lightmaps = value ?? []; }

    public static LightmapMode Mode { get => Now.Mode; set => Now.Mode = value; }

    private static State Now => World.Current.System<State>();

    internal static ShaderFeatures FeaturesOf(int index)
        => index >= Lightmaps.Length || !Lightmaps[index].Color.Exists() ? ShaderFeatures.None
            : Mode == LightmapMode.NonDirectional || !Lightmaps[index].Direction.Exists() ? ShaderFeatures.Lightmap
            : ShaderFeatures.Lightmap | ShaderFeatures.LightmapDirection;

    /// <summary>Gives the following draws the pictures of one lightmap.</summary>
    internal static void Choose(int index)
    {
        Lightmap wanted = Lightmaps[index];
        if (Shader.Globals.GetTexture(ColorId) == wanted.Color && Shader.Globals.GetTexture(DirectionId) == wanted.Direction)
            return;
        Shader.Globals.SetTexture(ColorId, wanted.Color);
        Shader.Globals.SetTexture(DirectionId, wanted.Direction);
    }

    private sealed class State : SceneState
    {
        public Lightmap[] Lightmaps = [];
        public LightmapMode Mode;
    }
}
