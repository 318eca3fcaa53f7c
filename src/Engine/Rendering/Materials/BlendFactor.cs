namespace Engine.Rendering.Materials;

/// <summary>By what a colour is multiplied before source and target are added; materials store the number.</summary>
public enum BlendFactor
{
    Zero = 0,
    One = 1,
    TargetColor = 2,
    SourceColor = 3,
    OneMinusTargetColor = 4,
    SourceAlpha = 5,
    OneMinusSourceColor = 6,
    TargetAlpha = 7,
    OneMinusTargetAlpha = 8,
    SourceAlphaSaturate = 9,
    OneMinusSourceAlpha = 10,
}
