/*
 * Writes the conditions, as C# text, by which generated code picks among methods of one name. Test
 * gives a parameter an exact condition, a loose one and a rank, and TestRest does so for a params
 * parameter. MethodCall joins the conditions with && and adds up the ranks; MethodChoice tries
 * exact ones before loose ones and, where the last index is equal, lower ranks first. Expect gives
 * the single check and word for an error instead.
 */
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

internal sealed partial class TypeCrossing
{
    /// <summary>The rank of a parameter that takes anything.</summary>
    private const int AnyRank = 100;

    /// <summary>How to tell whether an argument is meant for a parameter of a type.</summary>
    public ArgumentTest Test(ITypeSymbol type, string index)
    {
        string isAbsent = $"LuaArgument.IsAbsent(L, {index})", isText = $"ArgumentKind.IsText(L, {index})";
        string isNumber = $"LuaNativeApi.lua_isnumber(L, {index})", isTable = $"LuaNativeApi.IsTable(L, {index})";
        // Ranks settle what more than one method would take: int has 1, float 4 and double 5, so a
        // value that passes the tests of both f(int) and f(double) goes to f(int). A long has the
        // same condition twice, so nothing is converted to it.
        ArgumentTest? simple = type.SpecialType switch
        {
            SpecialType.None => null,
            SpecialType.System_Boolean => OrAbsent($"LuaNativeApi.IsBoolean(L, {index})", 0),
            SpecialType.System_String => new(isText, $"(LuaNativeApi.lua_isstring(L, {index}) || {isAbsent})", 1),
            SpecialType.System_Int64 or SpecialType.System_UInt64 => new($"ArgumentKind.IsLong(L, {index})", $"ArgumentKind.IsLong(L, {index})", 3),
            SpecialType.System_Single => new($"LuaArgument.IsNumber(L, {index})", isNumber, 4),
            SpecialType.System_Double => new($"LuaArgument.IsNumber(L, {index})", isNumber, 5),
            SpecialType.System_Object => new("true", "true", AnyRank),
            var whole => new($"ArgumentKind.IsWhole(L, {index})", isNumber, whole == SpecialType.System_Int32 ? 1 : 2),
        };
        if (simple is not null)
            return simple;
        if (IsLetters(type))
            return OrAbsent(isText, 2);
        // Comes before the list case, which would otherwise take byte[] for a table.
        if (IsByteList(type))
            return OrAbsent($"ArgumentKind.IsBytes(L, {index})", 3);
        // Rank 0 puts an enum ahead of an int, whose rank is 1.
        if (type.TypeKind == TypeKind.Enum)
            return new($"ArgumentKind.IsEnumeration<{NameOf(type)}>(L, {index})", isNumber, 0);
        if (IsNullable(type, out ITypeSymbol value))
            return Test(value, index).OrAbsent(index);
        // The last argument is the plain table check. MethodCall.Exact uses it in place of the
        // closer one when no other method takes a table at that position. Unlike a list, a record
        // doesn't take nil even loosely.
        if (IsRecord(type))
            return new($"LuaHelper.IsRecord<{NameOf(type)}>(L, {index})", isTable, 0, isTable);
        // The item's test is written for index -1, as it runs inside a lambda with the item on top
        // of the stack.
        if (ListItem(type) is { } item)
            return new($"ArgumentKind.IsList(L, {index}, static L => {Test(item, "-1").Exact})", $"({isTable} || {isAbsent})", 1, isTable);
        if (type.TypeKind == TypeKind.Delegate || type.Name == "LuaFunctionRef")
            return OrAbsent($"LuaNativeApi.IsFunction(L, {index})", 0);
        // Levels counts the type itself and object: a class right below object has 2 levels and
        // rank 48, its child 3 and rank 47, so the child is tried first.
        return OrAbsent($"ArgumentKind.IsObject<{NameOf(type)}>(L, {index})", AnyRank / 2 - type.Levels().Count()); // a child is meant before its parent

        // Nil passes the loose condition only, so it never makes a method the exact choice here.
        ArgumentTest OrAbsent(string condition, int rank) => new(condition, $"({condition} || {isAbsent})", rank);
    }

    /// <summary>As <see cref="Test"/>, for the first of any number of arguments.</summary>
    public ArgumentTest TestRest(ITypeSymbol type, string index)
    {
        // For params int[] the first argument may be an int, a ready list or nothing. Later ones
        // aren't tested. A type without items falls back on its own test for both.
        ArgumentTest list = Test(type, index), item = ListItem(type) is { } one ? Test(one, index) : list;
        return new($"(LuaArgument.IsAbsent(L, {index}) || {item.Exact} || {list.Exact})", $"({item.Loose} || {list.Loose})", list.Rank);
    }

    /// <summary>What an argument has to be, and the word for it in an error; none where everything will do.</summary>
    public static (string Condition, string Word)? Expect(ITypeSymbol type, string index)
    {
        if (IsNullable(type, out ITypeSymbol value))
            return Expect(value, index);
        // Null tells the caller that there is nothing to check.
        if (type.SpecialType is SpecialType.System_Object or SpecialType.System_IntPtr)
            return null;
        if (type.Name == "LuaReference")
            return ($"!LuaArgument.IsAbsent(L, {index})", "given");
        if (type.SpecialType == SpecialType.System_Boolean)
            return ($"LuaNativeApi.IsBoolean(L, {index})", "bool");
        // In Lua's API lua_isstring holds for numbers too, as they convert to text, so this is
        // looser than the exact test above, which uses IsText.
        if (type.SpecialType == SpecialType.System_String || IsLetters(type))
            return ($"LuaNativeApi.lua_isstring(L, {index})", "string");
        if (type.SpecialType != SpecialType.None || type.TypeKind == TypeKind.Enum)
        {
            // An enum has no special type of its own, so it ends in the last case.
            return ($"LuaNativeApi.lua_isnumber(L, {index})", type.SpecialType switch
            {
                SpecialType.System_Single => "float",
                SpecialType.System_Double => "double",
                _ => "int",
            });
        }
        if (IsByteList(type))
            return ($"(LuaNativeApi.lua_isstring(L, {index}) || LuaNativeApi.lua_isuserdata(L, {index}))", "string");
        if (IsRecord(type))
            return ($"LuaNativeApi.IsTable(L, {index})", type.Name.ToLowerInvariant());
        // LuaTable isn't a list to ListItem, so it is matched by name.
        if (ListItem(type) is not null || type.Name == "LuaTable")
            return ($"LuaNativeApi.IsTable(L, {index})", "table");
        if (type.Name == "LuaFunctionRef")
            return ($"LuaNativeApi.IsFunction(L, {index})", "function");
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
