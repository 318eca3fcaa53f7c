using Engine.Rendering.Materials;

namespace Client.Fx.Shadows;

/// <summary>How an actor's material shall look again.</summary>
internal sealed record MaterialResetValues(float Hit, float FresnelPower, Color MainColor, Color FresnelColor)
{
    /// <summary>Leaves out what the material doesn't have.</summary>
    public void Write(Material material)
    {
        Write(material, "_Hit", new(Hit));
        Write(material, "_FresnelPower", new(FresnelPower));
        Write(material, "_MainColor", MainColor);
        Write(material, "_FresnelColor", FresnelColor);
    }

    private static void Write(Material material, string name, Vector4 value)
    {
        if (material.HasProperty(name))
            material.SetVector(name, value);
    }
}
