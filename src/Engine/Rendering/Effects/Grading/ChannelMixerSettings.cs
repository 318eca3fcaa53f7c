namespace Engine.Rendering.Effects.Grading;

public struct ChannelMixerSettings
{
    /// <summary>The channel that an editor shows.</summary>
    public int currentChannel;

    /// <summary>How much red, green and blue goes into the new red, green and blue.</summary>
    public Vector3[] channels;

    public static ChannelMixerSettings defaultSettings => new() { channels = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ] };
}
