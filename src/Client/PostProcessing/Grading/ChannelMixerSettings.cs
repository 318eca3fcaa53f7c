namespace Client.PostProcessing.Grading;

public struct ChannelMixerSettings
{
    /// <summary>The channel that an editor shows.</summary>
    public int currentChannel;

    /// <summary>How much red, green and blue goes into the new red, green and blue.</summary>
    public Vector3[] channels;

    public static ChannelMixerSettings defaultSettings => new() { channels = [new(1f, 0f, 0f), new(0f, 1f, 0f), new(0f, 0f, 1f)] };
}
