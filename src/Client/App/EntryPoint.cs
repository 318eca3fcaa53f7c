namespace Client.App;

/// <summary>Starts the client and drives it. One stands in the start scene and lives for the whole run.</summary>
public sealed partial class EntryPoint : ScriptComponent
{
    /// <summary>The resolutions that the interface was drawn for.</summary>
    public static readonly Vector2[] screensize = [new(1920f, 1080f), new(1280f, 720f)];

    /// <summary>Seconds since the start, at the start of the frame. Stands still while the tick is off.</summary>
    public static float CurTime;

    /// <summary>Seconds that the last frame took.</summary>
    public static float DeltaTime;

    /// <summary>Frames per second, over the last second.</summary>
    public static float curFpsNum;
    public static bool isNeedUpdateWirelessNetwork = true;
    public static string? DebugString;

    public static EntryPoint Instance { get; internal set; } = null!;

    /// <summary>Where the packages lie; read from the start-up files.</summary>
    public static PathCode pathcode { get; internal set; } = null!;

    public override void OnCreate() => Instance = this;

    public SdkProxyChannel GetProxySDK() => proxySDK;

    public bool IsNoResourceUpdate() => NoResourceUpdate || SepFile;

    public bool IsForceGuest() => ForceGuest;
}
