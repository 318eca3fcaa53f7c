#pragma warning disable IDE0130 // it stands for a class of the engine layer, whose wrappers are made in another way
namespace Engine.Samples;

[ForScripts]
public sealed class FineGauge : Gauge
{
    public string Show(bool flag) => $"bool {flag}";

    public string Show(FineGauge other) => "FineGauge";
}
