using Client.Core;
using Client.Drama.Triggers;
using Client.Fx.Surfaces;
using Client.Lua;
using Client.Skills.Drops;
using Client.Skills.Ranges;
using Client.Update.Program;
using Client.Worlds.Ground;
using Client.Worlds.Skies;
using Engine;
using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Where the ground is and what is free to walk; distances; settings of the scene.</summary>
public static partial class GameUtil
{
    /// <summary>Things that carry somebody are looked for from this far above a point.</summary>
    private const float AboveHead = 50f;

    /// <summary>Sets the layers that <see cref="GetSupportPlaneHeight"/> looks at.</summary>
    public static int SetSupportPlaneRaycastMask(nint L)
    {
        GroundProbe.SetGroundLayerMask(LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    public static int GetSupportPlaneRaycastMask(nint L) => Give(L, GroundProbe.GetGroundLayerMask());

    /// <summary>The height of whatever would carry somebody at a point; 0 when there is nothing.</summary>
    public static int GetSupportPlaneHeight(nint L)
        => Give(L, GroundProbe.GetSupportPlaneHeight(VectorAt(L, 1, "GetSupportPlaneHeight") + AboveHead * Axis.Up, 0f));

    /// <summary>The height of the ground under a point; 0 when there is none.</summary>
    public static int GetNavMeshHeight(nint L) => Give(L, GroundProbe.GetNavMeshHeight(VectorAt(L, 1, "GetNavMeshHeight")));

    /// <summary>Whether there is something of a layer under a point.</summary>
    public static int IsInLayer(nint L)
    {
        (Vector3 point, string layer) = PointAndLayer(L);
        return Give(L, GroundProbe.IsInLayer(point, layer, 0f));
    }

    public static int GetLayerHeight(nint L)
    {
        (Vector3 point, string layer) = PointAndLayer(L);
        return Give(L, GroundProbe.GetLayerHeight(point, layer, 0f));
    }

    /// <summary>Whether the way around a centre is free to walk.</summary>
    public static int CheckArcPointAvailable(nint L)
    {
        const string name = "CheckArcPointAvailable";
        return Give(L, GroundProbe.CheckArcPointAvailable(VectorAt(L, 1, name), VectorAt(L, 2, name), VectorAt(L, 3, name)));
    }

    /// <summary>Whether a straight way is free to walk, and x and z of the last free place on it.</summary>
    public static int CheckLinePointAvailable(nint L)
    {
        Vector3 start = VectorAt(L, 1, "CheckLinePointAvailable"), end = VectorAt(L, 2, "CheckLinePointAvailable"), lastFree = start;
        LuaNativeApi.lua_pushboolean(L, GroundProbe.CheckLinePointAvailable(ref lastFree, start, end));
        LuaNativeApi.lua_pushnumber(L, lastFree.X);
        LuaNativeApi.lua_pushnumber(L, lastFree.Z);
        return 3;
    }

    /// <summary>Makes obstacles count that were added or removed.</summary>
    public static int UpdateRecast(nint L)
    {
        NavNative.UpdateObstacle();
        return 0;
    }

    public static int Distance(nint L) => Give(L, Vector3.Distance(LuaHelper.ToVector3(L, 1), LuaHelper.ToVector3(L, 2)));

    /// <summary>The distance on the ground, heights aside.</summary>
    public static int DistanceH(nint L) => Give(L, Vector3.Distance(LuaHelper.ToVector3(L, 1).Flat(), LuaHelper.ToVector3(L, 2).Flat()));

    public static int Lerp(nint L)
    {
        LuaHelper.PushVector3(L, VectorMath.Lerp(LuaHelper.ToVector3(L, 1), LuaHelper.ToVector3(L, 2), (float)LuaNativeApi.lua_tonumber(L, 3)));
        return 1;
    }

    /// <summary>Whether something lies in the area of a skill.</summary>
    /// <remarks>
    /// Arguments: where the actor stands, where it looks, the point; degrees from there to the area; its offset, sideways and
    /// ahead; radius or width; degrees of a fan or length; 1 rectangle, 2 circle, 3 fan; the radius of what is tested.
    /// </remarks>
    public static int PointInRange(nint L)
    {
        for (int i = 1; i <= 3; i++)
            LuaArgument.Check(LuaNativeApi.IsTable(L, i), $"AddChargeBehavior: param {i} must be vector3");
        for (int i = 4; i <= 10; i++)
            LuaArgument.Check(LuaNativeApi.lua_isnumber(L, i), $"AddChargeBehavior: param {i} must be float");
        Vector3 position = LuaHelper.ToVector3(L, 1), facing = LuaHelper.ToVector3(L, 2), point = LuaHelper.ToVector3(L, 3);
        float turn = NumberAt(4), width = NumberAt(7), length = NumberAt(8), pointRadius = NumberAt(10);
        Vector3 offset = new(NumberAt(5), 0f, NumberAt(6));
        const int rectangle = 1, circle = 2, fan = 3;
        return Give(L, (LuaNativeApi.lua_tointeger(L, 9), pointRadius > 0f) switch
        {
            (rectangle, true) => RangeHelper.CircleInRect(position, facing, offset, turn, width, length, point, pointRadius),
            (rectangle, false) => RangeHelper.PointInRect(position, facing, offset, turn, width, length, point),
            (circle, true) => RangeHelper.CircleInCircle(position, facing, offset, turn, radius: width, point, pointRadius),
            (circle, false) => RangeHelper.PointInCircle(position, facing, offset, turn, radius: width, point),
            (fan, true) => RangeHelper.CircleInFan(position, facing, offset, turn, radius: width, pointRadius, fanAngle: length, point),
            (fan, false) => RangeHelper.PointInFan(position, facing, offset, turn, radius: width, fanAngle: length, point),
            _ => false,
        });

        float NumberAt(int index) => (float)LuaNativeApi.lua_tonumber(L, index);
    }

    /// <summary>What shows drops, see <see cref="DropSim"/>.</summary>
    public static int GetDropSim(nint L) => LuaHelper.PushObject(L, DropSim.instatnce);

    /// <summary>What the player sets off by where he goes, see <see cref="SceneActionMgr"/>.</summary>
    public static int GetSceneActionMgr(nint L) => LuaHelper.PushObject(L, SceneActionMgr.instance);

    /// <summary>Replaces the scene's lightmaps by the textures of a table; nil for none.</summary>
    public static int SetLightmaps(nint L)
    {
        List<Lightmap> lightmaps = [];
        if (!LuaNativeApi.IsNil(L, 1))
        {
            LuaArgument.Check(LuaNativeApi.IsTable(L, 1), "SetLightmaps: param 1 must be table");
            LuaNativeApi.lua_settop(L, 1);
            LuaNativeApi.lua_pushnil(L);
            for (int count = 1; LuaNativeApi.lua_next(L, 1); count++)
            {
                if (LuaArgument.Bound<object>(L, -1) is Texture2D texture)
                    lightmaps.Add(new() { Color = texture });
                else
                    Log.Info($"SetLightmaps #{count} must be a Texture2D");
                LuaNativeApi.Pop(L, 1);
            }
        }
        LightmapSettings.Lightmaps = [.. lightmaps];
        return 0;
    }

    /// <summary>Gives an object the mesh of a fence along the points of a table.</summary>
    public static int CreateFencingMesh(nint L)
    {
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        LuaArgument.Check(LuaNativeApi.IsTable(L, 2), "CreateFencingMesh: param 2 must be table");
        Vector3[] points = new Vector3[LuaNativeApi.lua_objlen(L, 2)];
        for (int i = 0; i < points.Length; i++)
        {
            LuaNativeApi.lua_rawgeti(L, 2, i + 1);
            points[i] = LuaHelper.ToVector3(L, -1);
            LuaNativeApi.Pop(L, 1);
        }
        RibbonMeshBuilder.CreateMesh(target, points);
        return 0;
    }

    /// <summary>Draws what never moves on an object and below it as one.</summary>
    public static int StaticBatching(nint L)
    {
        CommonUtil.StaticBatching(LuaArgument.Bound<GameObject>(L, 1));
        return 0;
    }

    /// <summary>Leaves an object its finest look alone, shown down to a size on the screen that grows with its scale.</summary>
    public static int SetSceneLod(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "AddSceneLod: param 1 must be GameObject");
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        if (target.GetComponent<LodGroup>() is not { Levels: [{ Renderers: [var finest, ..] } first, ..] } group)
            throw new LuaException("Lua traceback:");
        group.Levels = [new() { ScreenHeight = first.ScreenHeight * target.Transform.LocalScale.X, Renderers = [finest] }];
        return 0;
    }

    /// <summary>Lets a sky follow the main camera.</summary>
    public static int AddSkyBoxBehavior(nint L)
    {
        LuaArgument.Bound<GameObject>(L, 1).AddComponent<SkyBoxBehavior>();
        return 0;
    }

    /// <summary>Sets how far the drawn ground may be from the true one, in pixels.</summary>
    public static int SetTerrainPixelError(nint L)
    {
        if (Terrain.Active is { } terrain)
            terrain.PixelError = (float)LuaNativeApi.lua_tonumber(L, 1);
        return 0;
    }

    public static int GetSpecialRegion(nint L) => Give(L, PlatformConfig.GetSpecialRegion());

    private static Vector3 VectorAt(nint L, int index, string function)
    {
        LuaArgument.Check(LuaNativeApi.IsTable(L, index), $"{function}: param {index} must be vector3");
        return LuaHelper.ToVector3(L, index);
    }

    private static (Vector3 Point, string Layer) PointAndLayer(nint L)
    {
        Vector3 point = VectorAt(L, 1, "IsInLayer");
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 2), "IsInLayer: param 2 must be string");
        return (point, LuaArgument.Text(L, 2));
    }
}
