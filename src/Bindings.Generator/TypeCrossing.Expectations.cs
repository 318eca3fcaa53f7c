/*
 * Builds the check that an argument has to pass, as C# text, with the word for an error message.
 * Expect goes through the cases in order, from special types to lists and functions, and takes
 * what is left for an object held as userdata. IsObject and IsKept sort types by where their
 * values live.
 */
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

internal sealed partial class TypeCrossing
{
    /// <summary>What an argument has to be, and the word for it in an error; none where everything will do.</summary>
    public static (string Condition, string Word)? Expect(ITypeSymbol type, string index)
    {
        // An int? gets the very condition of an int, so nil doesn't pass it.
        if (IsNullable(type, out ITypeSymbol value))
            return Expect(value, index);
        if (type.SpecialType is SpecialType.System_Object or SpecialType.System_IntPtr)
            return null;
        if (type.Name == "LuaReference")
            return ($"!LuaArgument.IsAbsent(L, {index})", "given");
        if (type.SpecialType == SpecialType.System_Boolean)
            return ($"LuaNativeApi.IsBoolean(L, {index})", "bool");
        if (type.SpecialType == SpecialType.System_String || IsLetters(type))
            return ($"LuaNativeApi.lua_isstring(L, {index})", "string");
        // Object, nint, bool and string are dealt with above, so a special type that gets here
        // counts as a number: byte, long and char are all called int, as is an enum.
        if (type.SpecialType != SpecialType.None || type.TypeKind == TypeKind.Enum)
        {
            return ($"LuaNativeApi.lua_isnumber(L, {index})", type.SpecialType switch
            {
                SpecialType.System_Single => "float",
                SpecialType.System_Double => "double",
                _ => "int",
            });
        }
        // Has to come before the list case, since ListItem matches byte[] too and would ask for a
        // table.
        if (IsByteList(type))
            return ($"(LuaNativeApi.lua_isstring(L, {index}) || LuaNativeApi.lua_isuserdata(L, {index}))", "string");
        // The word is the type's own name in small letters, such as vector3.
        if (IsRecord(type))
            return ($"LuaNativeApi.IsTable(L, {index})", type.Name.ToLowerInvariant());
        if (ListItem(type) is not null || type.Name == "LuaTable")
            return ($"LuaNativeApi.IsTable(L, {index})", "table");
        if (type.Name == "LuaFunctionRef")
            return ($"LuaNativeApi.IsFunction(L, {index})", "function");
        // A class that is or descends from GameObject or Component is called gameobject; others go
        // by their class name.
        return ($"LuaNativeApi.lua_isuserdata(L, {index})", IsOnSceneObject(type) ? "gameobject" : type.Name);
    }

    /// <summary>Whether values of a type are objects that live on this side.</summary>
    public static bool IsObject(ITypeSymbol type) => type is { IsReferenceType: true, SpecialType: SpecialType.None }
        && type.TypeKind is TypeKind.Class or TypeKind.Interface && ListItem(type) is null && !IsKept(type);

    /// <summary>Whether the system keeps the script's value itself.</summary>
    public static bool IsKept(ITypeSymbol type) => type.Name is "LuaFunctionRef" or "LuaReference";

    public static string Quote(string text) => Microsoft.CodeAnalysis.CSharp.SymbolDisplay.FormatLiteral(text, quote: true);

    /// <summary>Scripts pass the component of an object by the object.</summary>
    private static bool IsOnSceneObject(ITypeSymbol type) => type.Levels().Any(level => level.Name is "GameObject" or "Component");
}
