namespace Engine.Rendering;

/// <summary>The sun of a scene: shines along its object's forward direction on everything. The brightest one counts.</summary>
public sealed class Light : Behaviour
{
    private static readonly List<Light> Active = [];

    /// <summary>The brightest light that is on; none in a scene without one.</summary>
    public static Light? Sun
    {
        get
        {
            Light? sun = null;
            foreach (Light light in Active)
            {
                if (sun is null || light.Intensity > sun.Intensity)
                    sun = light;
            }
            return sun;
        }
    }

    [Saved]
    public Color Color { get; set; } = Color.White;

    [Saved]
    public float Intensity { get; set; } = 1f;

    /// <summary>The layers that it lights, a bit each.</summary>
    [Saved]
    public int CullingMask { get; set; } = Layers.All;

    [Saved]
    public bool CastsShadows { get; set; } = true;

    /// <summary>How dark shadows are, 0 to 1.</summary>
    [Saved]
    public float ShadowStrength { get; set; } = 0.8f;

    public override void OnEnable() => Active.Add(this);

    public override void OnDisable() => Active.Remove(this);
}
