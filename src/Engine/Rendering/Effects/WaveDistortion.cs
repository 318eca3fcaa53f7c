using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Effects;

/// <summary>Lets the picture sway in waves, as under water or in great heat.</summary>
[ForScripts]
public sealed class WaveDistortion() : ImageEffect("Effects/WaveDistortion")
{
    private static readonly int SettingsId = Shader.PropertyToId("_Wave");

    /// <summary>How far things move, as a part of the picture's size.</summary>
    public float Strength = 0.01f;

    /// <summary>Waves across the picture.</summary>
    public float Count = 4f;

    /// <summary>Waves that pass in a second.</summary>
    public float Speed = 0.5f;

    public override bool HasImageEffect => Strength != 0f;

    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        if (Material is not { } material)
            return;
        double phase = Clock.ExactTime * Speed;
        material.SetVector(SettingsId, new(Strength, Count, (float)(phase - Math.Floor(phase)), 0f));
        Graphics.Copy(source, target, material);
    }
}
