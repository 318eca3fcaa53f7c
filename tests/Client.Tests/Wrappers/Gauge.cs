#pragma warning disable IDE0130 // it stands for a class of the engine layer, whose wrappers are made in another way
namespace Engine.Samples;

/// <summary>A class as the engine has them: methods of one name, which scripts tell apart by what they pass.</summary>
[ForScripts]
public class Gauge
{
    public string Show(int value) => $"int {value}";

    public string Show(float value) => $"float {value}";

    public string Show(string text) => $"text {text}";

    public string Show(Vector2 value) => $"Vector2 {value.X}";

    public string Show(Vector3 value) => $"Vector3 {value.X}";

    public string Show(Rect value) => $"Rect {value.X}";

    public string Show(string[] texts) => $"texts {texts.Length}";

    public string Show(Vector3[] points) => $"points {points.Length}";

    public string Show(Color color) => $"Color {color.R}";

    public string Show(Gauge other) => "Gauge";

    public string Show(int value, int digits) => $"int {value} {digits}";

    public string Show(float value, string unit = "m") => $"float {value} {unit}";
}
