namespace Client.UI.Layouts;

/// <summary>In which direction a <see cref="LinearLayoutGroup"/> lays out its children.</summary>
public enum LinearOrientation
{
    AlongLongSide = 0,
    AlongShortSide = 1,
    Horizontal = 2,
    Vertical = 3,
}
