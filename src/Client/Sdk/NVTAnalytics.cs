using Engine;

namespace Client.Sdk;

/// <summary>Would tell the publisher how the game is played. This edition reports nothing.</summary>
public static class NVTAnalytics
{
    public static void Start() => Log.Info("analytics and crash reports: none in this edition");

    public static void SetLogEnabled(bool on) { }
}
