namespace Engine.Rendering.Lighting;

public enum ShadowCasting
{
    Off = 0,
    On = 1,
    ShadowsOnly = 3,
}
