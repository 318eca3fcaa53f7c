namespace Client.PostProcessing.Grading;

public struct BasicsSettings
{
    public Color shadows, midtones, highlights;
    public float shadowspower, midtonespower, highlightspower;

    /// <summary>Below 0 colder, above 0 warmer.</summary>
    public float temperatureShift;

    /// <summary>Below 0 greener, above 0 more purple.</summary>
    public float tint;

    /// <summary>Turns around the colour circle; 1 is the whole of it.</summary>
    public float hue;

    public float saturation;

    /// <summary>Saturation for pale colours only.</summary>
    public float vibrance;

    public float value, contrast, gain, gamma;

    public static BasicsSettings defaultSettings => new()
    {
        shadows = Color.White,
        midtones = Color.White,
        highlights = Color.White,
        midtonespower = 0.5f,
        highlightspower = 0.5f,
        saturation = 1f,
        value = 1f,
        contrast = 1f,
        gain = 1f,
        gamma = 1f,
    };
}
