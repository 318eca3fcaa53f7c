using Engine.Rendering;
using Engine.Rendering.Lighting;

namespace Client.Worlds.MapData;

/// <summary>The light and the air of a map, for scripts to apply.</summary>
[ForScripts]
public sealed class MyRenderSettings
{
    public Color ambientLight;

    /// <summary>1: on.</summary>
    public int fog;

    public Color fogColor;

    /// <summary>A <see cref="FogMode"/>.</summary>
    public int fogMode;

    public float fogDensity, fogStartDistance, fogEndDistance;

    /// <summary>Takes over how things are now.</summary>
    internal void Capture()
    {
        ambientLight = RenderSettings.AmbientLight;
        fog = RenderSettings.Fog ? 1 : 0;
        fogColor = RenderSettings.FogColor;
        fogMode = (int)RenderSettings.FogMode;
        fogDensity = RenderSettings.FogDensity;
        (fogStartDistance, fogEndDistance) = (RenderSettings.FogStart, RenderSettings.FogEnd);
    }
}
