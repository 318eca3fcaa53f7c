using System.Globalization;
using System.Text;
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

/// <summary>Writes what scripts call in place of one method: it checks and reads the arguments, calls the method and pushes the results.</summary>
/// <remarks>
/// All checks come first, in the order of the arguments. Script functions are read last: nobody would release them if another
/// argument failed after them.
/// </remarks>
internal sealed class FunctionWriter
{
    private const string Traceback = "Lua traceback:";

    private static readonly TypeCrossing Crossing = new(new AnyTypes());

    private readonly IMethodSymbol _method;
    private readonly string _class;
    private readonly string _errorName;
    private readonly bool _isLenient;
    private readonly StringBuilder _checks = new(), _reads = new(), _functions = new();
    private readonly List<string> _arguments = [];
    private int _index; // of the last argument on the stack
    private string? _problem;

    public FunctionWriter(IMethodSymbol method, AttributeData options)
    {
        _method = method;
        _class = method.ContainingType.ToDisplayString();
        _errorName = Option("ErrorName") as string ?? method.Name;
        _isLenient = Option("IsLenient") is true;

        object? Option(string name) => options.NamedArguments.FirstOrDefault(argument => argument.Key == name).Value.Value;
    }

    /// <param name="problem">Why scripts can't call the method; none when they can.</param>
    public ScriptFunction Write(out string? problem)
    {
        _problem = !_method.IsStatic ? "it isn't static" : _method.IsGenericMethod ? "it is generic" : null;
        ScriptFunction function = Write();
        problem = _problem;
        return function;
    }

    private ScriptFunction Write()
    {
        string method = $"global::{_class}.{_method.Name}";
        if (_method.Parameters.Length == 1 && _method.Parameters[0].Type.SpecialType == SpecialType.System_IntPtr
            && _method.ReturnType.SpecialType == SpecialType.System_Int32)
            return new(_class, _method.Name, method, "");
        foreach (IParameterSymbol parameter in _method.Parameters)
            Add(parameter);
        string call = $"{method}({string.Join(", ", _arguments)});\n", results = "            return 0;\n";
        if (!_method.ReturnsVoid)
        {
            call = "var result = " + call;
            results = PushResults();
        }
        return new(_class, _method.Name, _method.Name, $$"""
                    private static int {{_method.Name}}(nint L)
                    {
            {{_checks}}{{_reads}}{{_functions}}            {{call}}{{results}}        }


            """);
    }

    private void Add(IParameterSymbol parameter)
    {
        if (parameter is { Name: "L", Type.SpecialType: SpecialType.System_IntPtr })
        {
            _arguments.Add("L");
            return;
        }
        _index++;
        string index = _index.ToString(CultureInfo.InvariantCulture), name = $"argument{index}";
        string? error = Error(parameter);
        string read = Read(parameter, index);
        bool isKept = TypeCrossing.IsKept(parameter.Type);
        (string Condition, string Word)? expected = TypeCrossing.Expect(parameter.Type, index);
        if (parameter.HasExplicitDefaultValue)
        {
            // What isn't a boolean counts as left out, and so does anything else for which there is no value but null.
            bool isFree = parameter.Type.SpecialType == SpecialType.System_Boolean || TypeCrossing.IsNullable(parameter.Type, out _);
            read = $"{(isFree ? $"!{expected!.Value.Condition}" : $"LuaArgument.IsAbsent(L, {index})")} ? {WrapperWriter.Default(parameter)} : {read}";
            if (isFree)
                expected = null;
        }

        string declaration = $"            {TypeCrossing.NameOf(parameter.Type)} {name} = {read};\n";
        _arguments.Add(name);
        if (error == Traceback)
        {
            _checks.Append(declaration);
            return;
        }
        if (expected is (string condition, string word) && (!_isLenient || isKept || error is not null))
        {
            string otherwise = parameter.HasExplicitDefaultValue ? $" && !LuaArgument.IsAbsent(L, {index})" : "";
            string text = TypeCrossing.Quote(error ?? $"{_errorName}: param {index} must be {word}");
            _checks.Append($"            if (!{condition}{otherwise})\n                throw LuaArgument.Wrong({text});\n");
        }
        (isKept ? _functions : _reads).Append(declaration);
    }

    private static string? Error(IParameterSymbol parameter)
        => parameter.GetAttributes().FirstOrDefault(attribute => attribute.AttributeClass?.Name == "ArgumentErrorAttribute")
            ?.ConstructorArguments[0].Value as string;

    private string Read(IParameterSymbol parameter, string index)
    {
        ITypeSymbol type = parameter.Type;
        string name = TypeCrossing.Quote($"{_errorName}: param {index}");
        if (type.SpecialType == SpecialType.System_IntPtr)
            return $"LuaNativeApi.lua_touserdata(L, {index})";
        if (type is { SpecialType: SpecialType.System_Object, NullableAnnotation: NullableAnnotation.Annotated })
            return $"LuaArgument.Any(L, {index})";
        if (TypeCrossing.IsObject(type) || type is { SpecialType: SpecialType.System_Object, NullableAnnotation: not NullableAnnotation.Annotated })
            return $"LuaArgument.{(type.NullableAnnotation == NullableAnnotation.Annotated ? "Remaining" : "Living")}<{TypeCrossing.NameOf(type)}>(L, {index}, {name})";
        if (_isLenient && type is { SpecialType: SpecialType.System_String, NullableAnnotation: not NullableAnnotation.Annotated })
            return $"LuaArgument.Text(L, {index}, {name})";
        if (TypeCrossing.IsByteList(type) && type.NullableAnnotation != NullableAnnotation.Annotated)
            return $"LuaArgument.Bytes(L, {index}) ?? throw LuaArgument.Wrong({TypeCrossing.Quote(Error(parameter) ?? $"{_errorName}: param {index} must be string")})";
        if (_isLenient && TypeCrossing.IsRecord(type))
            return $"LuaHelper.ToRecord<{TypeCrossing.NameOf(type)}>(LuaArgument.WithFields(L, {index}, {name}), {index})";
        return Crossing.Read(type, index) ?? Fail(parameter.Name, type);
    }

    private string PushResults()
    {
        StringBuilder text = new();
        List<(ITypeSymbol Type, string Value)> results = _method.ReturnType is INamedTypeSymbol { IsTupleType: true } tuple
            ? [.. tuple.TupleElements.Select(element => (element.Type, "result." + element.Name))]
            : [(_method.ReturnType, "result")];
        foreach ((ITypeSymbol type, string value) in results)
            text.Append($"            {Crossing.Push(type, value) ?? Fail("the result", type)}\n");
        return text.Append($"            return {results.Count};\n").ToString();
    }

    private string Fail(string what, ITypeSymbol type)
    {
        _problem ??= $"{what} is a {type.ToDisplayString()}, which can't cross to them";
        return "";
    }
}
