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
        if (IsByteList(type))
            return OrAbsent($"ArgumentKind.IsBytes(L, {index})", 3);
        if (type.TypeKind == TypeKind.Enum)
            return new($"ArgumentKind.IsEnumeration<{NameOf(type)}>(L, {index})", isNumber, 0);
        if (IsNullable(type, out ITypeSymbol value))
            return Test(value, index).OrAbsent(index);
        if (IsRecord(type))
            return new($"LuaHelper.IsRecord<{NameOf(type)}>(L, {index})", isTable, 0, isTable);
        if (ListItem(type) is { } item)
            return new($"ArgumentKind.IsList(L, {index}, static L => {Test(item, "-1").Exact})", $"({isTable} || {isAbsent})", 1, isTable);
        if (type.TypeKind == TypeKind.Delegate || type.Name == "LuaFunctionRef")
            return OrAbsent($"LuaNativeApi.IsFunction(L, {index})", 0);
        return OrAbsent($"ArgumentKind.IsObject<{NameOf(type)}>(L, {index})", AnyRank / 2 - type.Levels().Count()); // a child is meant before its parent

        ArgumentTest OrAbsent(string condition, int rank) => new(condition, $"({condition} || {isAbsent})", rank);
    }

    /// <summary>As <see cref="Test"/>, for the first of any number of arguments.</summary>
    public ArgumentTest TestRest(ITypeSymbol type, string index)
    {
        ArgumentTest list = Test(type, index), item = ListItem(type) is { } one ? Test(one, index) : list;
        return new($"(LuaArgument.IsAbsent(L, {index}) || {item.Exact} || {list.Exact})", $"({item.Loose} || {list.Loose})", list.Rank);
    }
}
