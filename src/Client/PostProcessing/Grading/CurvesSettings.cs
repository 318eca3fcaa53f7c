namespace Client.PostProcessing.Grading;

/// <summary>What becomes of each brightness from 0 to 1.</summary>
public struct CurvesSettings
{
    public AnimationCurve master, red, green, blue;

    public static CurvesSettings defaultSettings => new() { master = Line(), red = Line(), green = Line(), blue = Line() };

    private static AnimationCurve Line() => AnimationCurve.Linear(0f, 0f, 1f, 1f);
}
