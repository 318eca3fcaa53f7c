namespace Engine.Animation;

/// <summary>What happens at the end of a clip. The numbers are those that data files and scripts use.</summary>
public enum WrapMode
{
    /// <summary>Whatever the clip itself says; once, when it says nothing.</summary>
    Default = 0,

    /// <summary>Ends; the last pose stays until something else moves it.</summary>
    Once = 1,

    Loop = 2,

    /// <summary>Plays forwards and backwards in turn.</summary>
    PingPong = 4,

    /// <summary>Goes on showing its last pose.</summary>
    Hold = 8,
}
