namespace Engine.Samples;

[ForScripts]
public sealed class FineGauge : Gauge
{
    public string Show(bool flag) => $"bool {flag}";

    public string Show(FineGauge other) => "FineGauge";
}
