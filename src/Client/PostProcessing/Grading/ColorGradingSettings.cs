namespace Client.PostProcessing.Grading;

/// <summary>What an artist sets; a table is made of it.</summary>
public struct ColorGradingSettings
{
    public bool enabled;
    public LutPrecision precision;
    public BasicsSettings basics;
    public ChannelMixerSettings channelMixer;
    public CurvesSettings curves;

    /// <summary>Shows the table on the screen.</summary>
    public bool showDebug;

    public static ColorGradingSettings defaultSettings => new()
    {
        precision = LutPrecision.Normal,
        basics = BasicsSettings.defaultSettings,
        channelMixer = ChannelMixerSettings.defaultSettings,
        curves = CurvesSettings.defaultSettings,
    };
}
