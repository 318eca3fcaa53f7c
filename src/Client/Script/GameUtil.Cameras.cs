using Client.Cameras;
using Client.Cameras.Zones;
using Client.Lua;

namespace Client.Script;

/// <summary>The main camera, and whom it looks at.</summary>
public static partial class GameUtil
{
    [ScriptFunction]
    public static MainCamera GetMainCamera() => MainCamera.Instance;

    [ScriptFunction]
    public static float GetCamMainFov() => MainCamera.Instance.camMain.fov;

    [ScriptFunction(IsLenient = true)]
    public static void SetCamMainFov(float degrees) => MainCamera.Instance.camMain.fov = degrees;

    /// <summary>Tells the views of the scene whom to look at.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void StoreHostPlayer(GameObject player)
    {
        StorePlayer.player = player;
        StorePlayer.SyncSceneCinema();
    }

    /// <summary>Scripts of an older camera still call this; it does nothing.</summary>
    [ScriptFunction]
    public static void BindCamRigForMainCamera() { }
}
