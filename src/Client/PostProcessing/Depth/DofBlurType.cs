namespace Client.PostProcessing.Depth;

/// <summary>The kinds of blur of <see cref="EasyDof"/>.</summary>
public enum DofBlurType
{
    Disc = 0,
}
