using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>How values of each type cross between scripts and C#.</summary>
internal sealed partial class TypeCrossing(IScriptTypes types)
{
    /// <summary>Writes types without their nullable marks.</summary>
    private static readonly SymbolDisplayFormat FullName = SymbolDisplayFormat.FullyQualifiedFormat;

    /// <summary>Types whose values travel as tables of the scripts' own making. The client gets the list too.</summary>
    public static readonly string[] Records =
        ["global::System.Numerics.Vector2", "global::System.Numerics.Vector3", "global::System.Numerics.Vector4", "global::Engine.Maths.Rect"];

    /// <summary>Set while the members of a part are written for its owner.</summary>
    public HandedOnPart? Part { get; set; }

    /// <summary>Set while a member of an engine object is written that takes a delegate, which the object then owns.</summary>
    public (string Name, string Use)? Member { get; set; }

    /// <summary>Whether an argument of another kind is an error, in place of counting as 0 or none.</summary>
    public bool IsStrict { get; set; }

    public static string NameOf(ITypeSymbol type) => type.ToDisplayString(FullName);

    /// <summary>The expression that reads an argument; none when scripts can't pass such a value.</summary>
    public string? Read(ITypeSymbol type, string index)
    {
        if (Part?.IsPart(type) == true)
            return Part.Read(index);
        string number = Checked("Number", index), text = Checked("Text", index);
        string? simple = type.SpecialType switch
        {
            SpecialType.System_Boolean => $"LuaNativeApi.lua_toboolean(L, {index})",
            SpecialType.System_Int32 => $"LuaNativeApi.lua_tointeger({number}, {index})",
            SpecialType.System_Double => $"LuaNativeApi.lua_tonumber({number}, {index})",
            SpecialType.System_Single => $"LuaNativeApi.ToFloat({number}, {index})",
            SpecialType.System_Byte or SpecialType.System_SByte or SpecialType.System_Int16 or SpecialType.System_UInt16
                or SpecialType.System_Char => $"({NameOf(type)})LuaNativeApi.lua_tointeger({number}, {index})",
            SpecialType.System_UInt32 => $"(uint)(long)LuaNativeApi.lua_tonumber({number}, {index})",
            SpecialType.System_Int64 or SpecialType.System_UInt64 => $"({NameOf(type)})LuaArgument.Long(L, {index})",
            SpecialType.System_String => $"LuaNativeApi.ToString({text}, {index})",
            SpecialType.System_Object => $"LuaObjectTranslator.GetObject(L, {index})",
            _ => null,
        };
        if (simple is not null)
            return simple;
        if (IsLetters(type))
            return $"LuaNativeApi.ToString({text}, {index})";
        if (IsByteList(type))
            return $"LuaArgument.Bytes(L, {index})";
        if (type.TypeKind == TypeKind.Enum)
        {
            types.AddEnumeration((INamedTypeSymbol)type);
            return $"({NameOf(type)})LuaArgument.Enumeration<{NameOf(type)}>({number}, {index})";
        }
        if (IsRecord(type))
            return $"LuaHelper.ToRecord<{NameOf(type)}>(L, {index})";
        if (IsNullable(type, out ITypeSymbol value))
            return Read(value, index) is { } read ? $"LuaArgument.IsAbsent(L, {index}) ? null : ({NameOf(type)})({read})" : null;
        if (type.Name == "LuaFunctionRef")
            return $"LuaFunctionRef.FromArgument(L, {index})";
        if (type.Name == "LuaReference")
            return $"LuaReference.To(L, {index})";
        if (type.Name == "LuaTable")
            return $"new LuaTable(L, {index})";
        if (ListItem(type) is { } item)
            return Read(item, "-1") is { } read ? $"[.. LuaArgument.List<{NameOf(item)}>({Checked("Table", index)}, {index}, static L => {read})]" : null;
        if (type.TypeKind == TypeKind.Delegate)
            return ReadCallback((INamedTypeSymbol)type, index);
        if (!types.IsKnown(type))
            return null;
        return type.IsValueType
            ? $"LuaArgument.Value<{NameOf(type)}>(L, {index})"
            : $"LuaArgument.Given<{NameOf(type)}>(L, {index})";
    }

    /// <summary>Reads any number of arguments from an index on.</summary>
    public string? ReadRest(ITypeSymbol type, string index)
        => ListItem(type) is { } item && Read(item, "-1") is { } read
            ? $"[.. LuaArgument.Rest<{NameOf(item)}>(L, {index}, static L => {read})]"
            : null;

    /// <summary>Pushes what a method returns. Scripts may name another class for an object, in a text behind the arguments.</summary>
    public string? PushResult(ITypeSymbol type, string value, int index)
    {
        string? push = Push(type, value);
        return push == PushObject(value) ? $"Crossing.PushResult(L, {value}, {index});" : push;
    }

    /// <summary>The statement that pushes a value; none when scripts can't hold it.</summary>
    public string? Push(ITypeSymbol type, string value)
    {
        if (Part?.IsPart(type) == true)
            return PushObject(Part.OwnerOf(value));
        string? simple = type.SpecialType switch
        {
            SpecialType.System_Boolean => $"LuaNativeApi.lua_pushboolean(L, {value});",
            SpecialType.System_Int64 or SpecialType.System_UInt64 => $"LuaArgument.PushLong(L, (ulong)({value}));",
            SpecialType.System_String => $"LuaNativeApi.PushString(L, {value});",
            SpecialType.System_Object => $"LuaHelper.PushValue(L, {value});",
            SpecialType.System_Int32 or SpecialType.System_Double or SpecialType.System_Single or SpecialType.System_Byte
                or SpecialType.System_SByte or SpecialType.System_Int16 or SpecialType.System_UInt16 or SpecialType.System_Char
                or SpecialType.System_UInt32 => $"LuaNativeApi.lua_pushnumber(L, {value});",
            _ => null,
        };
        if (simple is not null)
            return simple;
        if (IsLetters(type))
            return $"LuaNativeApi.PushString(L, ({value}).ToString());";
        if (IsByteList(type))
            return $"LuaArgument.PushBytes(L, {value});";
        if (type.TypeKind == TypeKind.Enum)
        {
            types.AddEnumeration((INamedTypeSymbol)type);
            return $"LuaNativeApi.lua_pushnumber(L, (long)({value}));";
        }
        if (IsRecord(type))
            return $"LuaHelper.PushRecord<{NameOf(type)}>(L, {value});";
        if (IsNullable(type, out ITypeSymbol inner))
            return Push(inner, "present") is { } push ? $"if ({value} is {{ }} present) {{ {push} }} else LuaNativeApi.lua_pushnil(L);" : null;
        if (ListItem(type) is { } item)
        {
            // A list may hold lists, so each level has names of its own.
            string level = value.StartsWith("item", System.StringComparison.Ordinal) ? value.Substring(4) + "_" : "";
            if (Push(item, "item" + level) is not { } push)
                return null;
            string list = $"LuaNativeApi.NewTable(L); int key{level} = 0; foreach ({NameOf(item)} item{level} in list{level}) {{ {push} LuaNativeApi.lua_rawseti(L, -2, ++key{level}); }}";
            return type.IsReferenceType
                ? $"if ({value} is {{ }} list{level}) {{ {list} }} else LuaNativeApi.lua_pushnil(L);"
                : $"{{ var list{level} = {value}; {list} }}";
        }
        if (type.Name == "LuaFunctionRef")
            return $"LuaNativeApi.GetRef(L, {value}?.Ref ?? LuaRefConst.NoRef);"; // that is nil
        if (type is INamedTypeSymbol { IsGenericType: true } && types.AncestorOf(type) is { } ancestor) // such as an event with a value
            return $"LuaHelper.PushObject(L, {value}, \"{ancestor.Name}\");";
        if (type.TypeKind == TypeKind.Delegate || !types.IsKnown(type))
            return null;
        return type.IsValueType ? $"LuaHelper.PushObject(L, (object)({value}), \"{type.Name}\");" : PushObject(value);
    }

    /// <summary>The Lua thread, which a strict reading gets only when the argument is of a kind.</summary>
    private string Checked(string kind, string index) => IsStrict ? $"LuaArgument.With{kind}(L, {index})" : "L";

    /// <summary>Pushes an object under its own class.</summary>
    private static string PushObject(string value) => $"LuaHelper.PushObject(L, {value});";

    public static bool IsNullable(ITypeSymbol type, out ITypeSymbol value)
    {
        bool isNullable = type.OriginalDefinition.SpecialType == SpecialType.System_Nullable_T;
        value = isNullable ? ((INamedTypeSymbol)type).TypeArguments[0] : type;
        return isNullable;
    }

    public static bool IsRecord(ITypeSymbol type) => Records.Contains(NameOf(type));

    private static bool IsLetters(ITypeSymbol type) => type.Name == "ReadOnlySpan" && ListItem(type) is { SpecialType: SpecialType.System_Char };

    public static bool IsByteList(ITypeSymbol type) => ListItem(type) is { SpecialType: SpecialType.System_Byte };

    private static ITypeSymbol? ListItem(ITypeSymbol type) => type switch
    {
        IArrayTypeSymbol { Rank: 1 } array => array.ElementType,
        INamedTypeSymbol { TypeArguments.Length: 1, Name: "List" or "IReadOnlyList" or "IEnumerable" or "IReadOnlyCollection" or "ReadOnlySpan" } list
            => list.TypeArguments[0],
        _ => null,
    };
}
