namespace Engine.Maths;

/// <summary>One keyframe of a curve; the tangents are slopes (value per second).</summary>
[ForScripts]
public record struct CurveKey(float Time, float Value, float InTangent = 0f, float OutTangent = 0f);
