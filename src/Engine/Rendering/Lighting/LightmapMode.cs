namespace Engine.Rendering.Lighting;

public enum LightmapMode
{
    /// <summary>Colour only.</summary>
    NonDirectional = 0,

    /// <summary>Colour, and a second picture that says where most of the light comes from.</summary>
    CombinedDirectional = 1,
}
