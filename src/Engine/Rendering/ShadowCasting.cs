namespace Engine.Rendering;

public enum ShadowCasting
{
    Off = 0,
    On = 1,
    ShadowsOnly = 3,
}
