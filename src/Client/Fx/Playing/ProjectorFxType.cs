namespace Client.Fx.Playing;

/// <summary>The forms of marks on the ground.</summary>
public enum ProjectorFxType
{
    /// <summary>A strip with a head at its far end.</summary>
    Box = 0,

    /// <summary>A circle or a part of one.</summary>
    Circle = 1,
}
