using Client.Actors;
using Client.Lua;
using Client.UI.Hud;

namespace Client.Script;

/// <summary>Texts over the actors' heads, and what they are shown with.</summary>
public static partial class GameUtil
{
    /// <summary>Loads a font of the toolkit for <see cref="SetHudText"/>: its name, its file.</summary>
    public static int PreloadHUDFont(nint L) => Preload(L, "PreloadHUDFont", HUDText2.CreateWKitFont);

    /// <summary>Loads a font for the combat texts of a canvas: its name, its file.</summary>
    public static int PreloadUHUDFont(nint L) => Preload(L, "PreloadHUDFont", HUDText4.CreateEUIFont);

    /// <summary>Loads a picture for the combat texts of a canvas: its name, the file of its list.</summary>
    public static int PreloadUHUDSprite(nint L) => Preload(L, "PreloadUHUDSprite", HUDText4.AddEffectSprite);

    /// <summary>Loads a movement for texts of a canvas: its name, its file.</summary>
    public static int PreloadUHUDAnim(nint L) => Preload(L, "PreloadUHUDAnim", HUDText3.AddAnimClip);

    /// <summary>Chooses whether actors show new texts.</summary>
    public static int EnableHudText(nint L)
    {
        VXObjectComponent.EnableHudText = LuaNativeApi.lua_toboolean(L, 1);
        return 0;
    }

    /// <summary>Shows a text over an actor: text, font, size, seconds, way a second, whether it falls back, whether it stands by itself.</summary>
    public static int SetHudText(nint L)
    {
        CheckArguments(L, "SetHudText", "gameobject", "string", "string", "int", "float", "Vector3", "bool", "bool");
        ActorAt(L).SetHudTextString(
            TextAt(L, 2), TextAt(L, 3), LuaNativeApi.lua_tointeger(L, 4), LuaNativeApi.ToFloat(L, 5), LuaHelper.ToVector3(L, 6),
            LuaNativeApi.lua_toboolean(L, 7), LuaNativeApi.lua_toboolean(L, 8));
        return 0;
    }

    /// <summary>
    /// Shows a combat text where an actor stands: text, font, size, seconds, way a second (x, y), whether it falls back,
    /// picture, whether that is the one of a critical hit, place (x, y), largest scale, seconds until then, until the end of
    /// the pulse and of the fading, colours at the top and at the bottom (r, g, b, a), and how many the actor shows at most.
    /// </summary>
    public static int SetUHudText(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 7), "SetHudText: param 7 must be boolean"); // scripts know the message
        CheckArguments(
            L, "SetHudText", "gameobject", "string", "string", "int", "float", "float", "float", "boolean", "string", "boolean", "float", "float",
            "float", "float", "float", "float", "float", "float", "float", "float", "float", "float", "float", "float");
        ActorAt(L).SetUHudTextString(new()
        {
            Text = TextAt(L, 2),
            FontName = TextAt(L, 3),
            FontSize = LuaNativeApi.lua_tointeger(L, 4),
            Duration = LuaNativeApi.ToFloat(L, 5),
            Velocity = new(LuaNativeApi.ToFloat(L, 6), LuaNativeApi.ToFloat(L, 7)),
            HasGravity = LuaNativeApi.lua_toboolean(L, 8),
            SpriteName = TextAt(L, 9),
            IsCrit = LuaNativeApi.lua_toboolean(L, 10),
            Position = new(LuaNativeApi.ToFloat(L, 11), LuaNativeApi.ToFloat(L, 12), 0f),
            PeakScale = LuaNativeApi.ToFloat(L, 13),
            GrowTime = LuaNativeApi.ToFloat(L, 14),
            ShrinkTime = LuaNativeApi.ToFloat(L, 15),
            FadeTime = LuaNativeApi.ToFloat(L, 16),
            TopColor = ColorAt(17),
            BottomColor = ColorAt(21),
            MaxCount = LuaNativeApi.lua_tointeger(L, 25),
        });
        return 0;

        Color ColorAt(int index) => new(
            LuaNativeApi.ToFloat(L, index), LuaNativeApi.ToFloat(L, index + 1), LuaNativeApi.ToFloat(L, index + 2), LuaNativeApi.ToFloat(L, index + 3));
    }

    private static string TextAt(nint L, int index) => LuaNativeApi.ToString(L, index)!;

    private static int Preload(nint L, string function, Action<string, string> load)
    {
        CheckArguments(L, function, "string", "string");
        load(TextAt(L, 1), TextAt(L, 2));
        return 0;
    }
}
