namespace Client.UI.Sounds;

/// <summary>When a component plays its sound.</summary>
/// <remarks>Saved panels hold the numbers; those without a name here leave it to whoever calls the component.</remarks>
public enum SoundTrigger
{
    None = 0,
    Click = 1,
    PointerDown = 2,
    PointerUp = 3,
    Call = 4,
    Enable = 5,
    Disable = 6,
    Destroy = 7,
}
