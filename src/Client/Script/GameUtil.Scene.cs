using Client.Core;
using Client.Drama.Triggers;
using Client.Fx.Surfaces;
using Client.Lua;
using Client.Skills.Drops;
using Client.Worlds.Skies;
using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;

namespace Client.Script;

/// <summary>How the scene is drawn, and services that belong to it.</summary>
public static partial class GameUtil
{
    /// <summary>What shows drops, see <see cref="DropSim"/>.</summary>
    [ScriptFunction]
    public static DropSim GetDropSim() => DropSim.instatnce;

    /// <summary>What the player sets off by where he goes, see <see cref="SceneActionMgr"/>.</summary>
    [ScriptFunction]
    public static SceneActionMgr GetSceneActionMgr() => SceneActionMgr.instance;

    /// <summary>Replaces the scene's lightmaps by the textures of a table; nil for none.</summary>
    [ScriptFunction]
    public static void SetLightmaps(LuaTable textures = default)
    {
        List<Lightmap> lightmaps = [];
        int count = 0;
        textures.ForEach(L =>
        {
            count++;
            if (LuaArgument.Living<object>(L, -1, $"SetLightmaps: value {count}") is Texture2D texture)
                lightmaps.Add(new() { Color = texture });
            else
                Log.Info($"SetLightmaps #{count} must be a Texture2D");
        });
        LightmapSettings.Lightmaps = [.. lightmaps];
    }

    /// <summary>Gives an object the mesh of a fence along some points.</summary>
    [ScriptFunction]
    public static void CreateFencingMesh([ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject target, Vector3[] points)
        => RibbonMeshBuilder.CreateMesh(target, points);

    /// <summary>Draws what never moves on an object and below it as one.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void StaticBatching(GameObject root) => CommonUtil.StaticBatching(root);

    /// <summary>Leaves an object its finest look alone, shown down to a size on the screen that grows with its scale.</summary>
    [ScriptFunction]
    public static void SetSceneLod([ArgumentError("AddSceneLod: param 1 must be GameObject")] GameObject target)
    {
        if (target.GetComponent<LodGroup>() is not { Levels: [{ Renderers: [var finest, ..] } first, ..] } group)
            throw new LuaException($"Lua traceback: SetSceneLod: {target.Name} has no levels of detail");
        group.Levels = [new() { ScreenHeight = first.ScreenHeight * target.Transform.LocalScale.X, Renderers = [finest] }];
    }

    /// <summary>Lets a sky follow the main camera.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddSkyBoxBehavior(GameObject sky) => sky.AddComponent<SkyBoxBehavior>();

    /// <summary>Sets how far the drawn ground may be from the true one, in pixels.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetTerrainPixelError(float pixels) => Terrain.Active?.PixelError = pixels;
}
