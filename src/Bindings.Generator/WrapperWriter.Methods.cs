/*
 * Writes the functions through which scripts call a class's methods and constructors. WriteMethods
 * gathers a name's methods with MethodsNamed and splits them into the engine's, which share one
 * function, and the client's, which get one apiece; WriteConstructors does likewise. Both use
 * WriteCalls, where Prepare turns a method into a MethodCall or gives the reason why scripts can't
 * call it. WriteCalls then appends a lone body, or the choice that MethodChoice writes, to _text.
 * They share _crossing, whose IsStrict Prepare sets before it reads parameters.
 */
using System.Globalization;
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

internal sealed partial class WrapperWriter
{
    /// <summary>Offers all methods of a name that stand in this class's levels.</summary>
    /// <remarks>
    /// The engine's keep one name, and the arguments tell which is meant; a child's don't hide its parent's. The client's get
    /// names of their own in the order of the code: Move, Move_2, Move_3.
    /// </remarks>
    private void WriteMethods(string name)
    {
        List<IMethodSymbol> all = MethodsNamed(name);
        List<IMethodSymbol> engine = all.Where(method => !IsOwn(method)).ToList();
        // One method in the levels is enough to write the whole group, inherited ones included, so
        // that the child's function still reaches its parent's methods.
        if (engine.Any(IsInLevels))
            WriteCalls(name, engine);
        // The engine's group uses up the plain name, so the client's first method is then Move_2.
        // Methods outside the levels are counted though not written: if a parent's Move is number
        // 1, the child's is Move_2.
        int number = engine.Count > 0 ? 1 : 0;
        foreach (IMethodSymbol method in all.Where(IsOwn))
        {
            number++;
            if (IsInLevels(method))
                WriteCalls(Numbered(name, number), [method]);
        }
    }

    private void WriteConstructors()
    {
        // The parameterless constructor that C# adds by itself counts as implicitly declared and
        // isn't offered.
        List<IMethodSymbol> constructors = bound.Type.InstanceConstructors
            .Where(constructor => constructor.DeclaredAccessibility == Accessibility.Public && !constructor.IsImplicitlyDeclared && bound.Offers(constructor) && !IsMarked(constructor))
            .ToList();
        if (constructors.Count == 0)
            return;
        // Constructors all belong to the one type, so the first answers for the rest.
        if (!IsOwn(constructors[0]))
            WriteCalls(bound.Name, constructors);
        else
        {
            for (int i = 0; i < constructors.Count; i++)
                WriteCalls(Numbered(bound.Name, i + 1), [constructors[i]]);
        }
    }

    private static string Numbered(string name, int number) => number == 1 ? name : $"{name}_{number}";

    /// <summary>Whether a member is of the client's own design, not the engine's.</summary>
    private static bool IsOwn(ISymbol member) => !IsForeign(member.ContainingType)
        && !(member.ContainingNamespace.ToDisplayString() + ".").StartsWith("Engine.", System.StringComparison.Ordinal);

    /// <summary>The engine's members say what is wrong with an argument. Scripts count on the client's, and on scene objects, to take what they get.</summary>
    private bool IsStrict(ISymbol member) => !IsOwn(member) && bound.Wrapper != "SceneObjectWrap";

    private bool IsInLevels(IMethodSymbol method) => bound.Levels.Contains(method.ContainingType, SymbolEqualityComparer.Default);

    /// <summary>The methods of a name, ancestors' first; one that replaces another takes its place.</summary>
    private List<IMethodSymbol> MethodsNamed(string name)
    {
        // Levels come nearest first; the stack turns them round, so that ancestors' methods lead
        // and keep the lower numbers.
        Stack<IEnumerable<IMethodSymbol>> levels = new();
        BoundClass owner = bound;
        foreach (ITypeSymbol level in bound.Type.Levels())
        {
            // A level with no bound class of its own is judged by the one last found on the way
            // up.
            owner = types.Find(level) ?? owner;
            levels.Push(level.GetMembers(name).OfType<IMethodSymbol>().Where(owner.Offers).ToList());
        }
        List<IMethodSymbol> methods = [];
        foreach (IMethodSymbol method in levels.SelectMany(level => level).Where(IsPublic))
        {
            // Only parameter types are compared. An override takes the slot of the method it
            // replaces, so the numbers of the others don't shift.
            int replaced = methods.FindIndex(other => other.Parameters.Select(parameter => parameter.Type)
                .SequenceEqual(method.Parameters.Select(parameter => parameter.Type), SymbolEqualityComparer.Default));
            if (replaced >= 0)
                methods[replaced] = method;
            else
                methods.Add(method);
        }
        return methods;
    }

    private void WriteCalls(string name, List<IMethodSymbol> methods)
    {
        if (Has(name))
            return;
        // A constructor has no self, so it counts as static. One method of an object makes the
        // whole group an object's, and Prepare then turns the static ones down.
        bool isStatic = methods.All(method => method.IsStatic || method.MethodKind == MethodKind.Constructor);
        List<MethodCall> calls = [];
        foreach (IMethodSymbol method in methods)
        {
            if (Prepare(method, isStatic, out string reason) is { } call)
                calls.Add(call);
            else
                LeaveOut(method, reason);
        }
        if (calls.Count == 0)
            return;
        // A clash is only noted: both calls stay in the list and are written.
        if (MethodChoice.FindClash(calls) is { } clash)
            bound.LeftOut.Add($"{clash.Second.Signature} (no argument tells it from {clash.First.Signature})");
        Begin(name, isStatic);
        // With a single method there is nothing to choose, so neither the count nor the kinds are
        // tested first.
        if (calls.Count == 1)
            _text.Append(MethodChoice.Indent(calls[0].Body, "        "));
        else
            MethodChoice.Write(_text, $"{bound.Name}.{name}", calls);
        _text.Append("    }\n\n");
    }

    /// <summary>Works out how scripts call a method; none when they can't, with the reason.</summary>
    private MethodCall? Prepare(IMethodSymbol method, bool isStatic, out string reason)
    {
        reason = "";
        if (method.IsGenericMethod || method.IsStatic && !isStatic)
        {
            reason = method.IsGenericMethod ? "generic" : "static, beside one of an object";
            return null;
        }
        // An object's method has self at index 1, so its arguments start at 2. Required and Last
        // count self too: without parameters both are 1, or 0 for a static method.
        int index = isStatic ? 1 : 2, results = 0;
        MethodCall call = new()
        {
            Signature = method.ToDisplayString(SymbolDisplayFormat.CSharpShortErrorMessageFormat),
            Required = index - 1,
        };
        // Has to be set before the loop, because the checks become part of the text that reads an
        // argument.
        _crossing.IsStrict = IsStrict(method);
        string declarations = "", pushes = "";
        List<string> arguments = [];
        // For bool TryGet(string key, out int value) of an object, key is read at index 2 and
        // value takes no index, so Last is 2. The body pushes result, then result0, and returns 2.
        foreach (IParameterSymbol parameter in method.Parameters)
        {
            string number = index.ToString(CultureInfo.InvariantCulture), type = TypeCrossing.NameOf(parameter.Type);
            string? read = parameter.RefKind == RefKind.Out ? "" : ReadParameter(parameter, number);
            // Empty text means that nothing is handed back; null means that the type can't cross,
            // which drops the whole method.
            string? push = parameter.RefKind is RefKind.Out or RefKind.Ref ? _crossing.Push(parameter.Type, $"result{results}") : "";
            if (read is null || push is null)
            {
                reason = parameter.Type.ToDisplayString(ShortName);
                return null;
            }
            if (push.Length > 0)
            {
                // What C# hands back through a parameter is a further result.
                declarations += parameter.RefKind == RefKind.Ref ? $"{type} result{results} = {read};\n" : "";
                arguments.Add(parameter.RefKind == RefKind.Ref ? $"ref result{results}" : $"out {type} result{results}");
                pushes += push + "\n";
                results++;
            }
            else
                arguments.Add(read);
            if (parameter.RefKind == RefKind.Out)
                continue;
            AddTest(call, parameter, index);
            index++;
        }
        call.Last = index - 1;
        // An ancestor's method is called through a cast to that ancestor, or C# might pick a
        // method that hides it nearer to the class. Overrides still run, as the call stays
        // virtual.
        string target = method.MethodKind == MethodKind.Constructor ? $"new {_type}"
            : method.IsStatic ? $"{TypeCrossing.NameOf(method.ContainingType)}.{Escape(method.Name)}"
            : SymbolEqualityComparer.Default.Equals(method.ContainingType, bound.Type) ? $"self.{Escape(method.Name)}"
            : $"(({TypeCrossing.NameOf(method.ContainingType)})self).{Escape(method.Name)}";
        string invocation = $"{target}({string.Join(", ", arguments)})";
        if (method.MethodKind == MethodKind.Constructor)
        {
            call.Body = $"LuaHelper.PushObject(L, (object){invocation}, \"{bound.Name}\");\n";
            results++;
        }
        else if (method.ReturnsVoid)
            call.Body = invocation + ";\n" + pushes;
        else
        {
            // Here index is the first slot behind the arguments, where a script may name a class.
            // An open-ended call has no such fixed slot, so it pushes plainly. A result by
            // reference isn't offered.
            string? push = method.ReturnsByRef || method.ReturnsByRefReadonly ? null
                : call.IsOpenEnded ? _crossing.Push(method.ReturnType, "result")
                : _crossing.PushResult(method.ReturnType, "result", index);
            if (push is null)
            {
                reason = method.ReturnType.ToDisplayString(ShortName);
                return null;
            }
            // The method's own result is pushed before those of its parameters, and scripts get
            // them in that order.
            call.Body = $"{TypeCrossing.NameOf(method.ReturnType)} result = {invocation};\n{push}\n{pushes}";
            results++;
        }
        // Variables for ref parameters have to stand before the call that passes them.
        call.Body = declarations + call.Body + $"return {results};\n";
        return call;
    }

    private string? ReadParameter(IParameterSymbol parameter, string index)
    {
        if (parameter.IsParams)
            return _crossing.ReadRest(parameter.Type, index);
        string? read = _crossing.Read(parameter.Type, index);
        // Nil counts as absent, so a script can skip an argument in the middle: int n = 3 at index
        // 2 becomes LuaArgument.IsAbsent(L, 2) ? (int)(3) : and the read.
        return read is null || !parameter.HasExplicitDefaultValue ? read : $"LuaArgument.IsAbsent(L, {index}) ? {Default(parameter)} : {read}";
    }

    private void AddTest(MethodCall call, IParameterSymbol parameter, int index)
    {
        string number = index.ToString(CultureInfo.InvariantCulture);
        ArgumentTest test = parameter.IsParams ? _crossing.TestRest(parameter.Type, number) : _crossing.Test(parameter.Type, number);
        // Parameters with a default, and params, leave Required where it was. For f(int a, int b =
        // 3) of an object Required is 2 and Last is 3, so FitsCount accepts 2 or 3.
        if (parameter.HasExplicitDefaultValue)
            test = test.OrAbsent(number);
        else if (parameter.IsParams)
            call.IsOpenEnded = true;
        else
            call.Required = index;
        call.Tests.Add(test);
    }

    internal static string Default(IParameterSymbol parameter)
    {
        object? value = parameter.ExplicitDefaultValue;
        string type = TypeCrossing.NameOf(parameter.Type);
        // Numbers are written in the invariant culture, since a decimal comma would break the
        // code, and with R to keep their exact value. Infinity has no literal and goes by name.
        // The last case puts brackets round the number, as a cast of a negative one to an enum
        // needs them.
        return value switch
        {
            null => $"default({type})",
            bool flag => flag ? "true" : "false",
            string text => TypeCrossing.Quote(text),
            float number when float.IsPositiveInfinity(number) => "float.PositiveInfinity",
            float number when float.IsNegativeInfinity(number) => "float.NegativeInfinity",
            float number when float.IsNaN(number) => "float.NaN",
            float number => number.ToString("R", CultureInfo.InvariantCulture) + "f",
            double number when double.IsInfinity(number) => number > 0 ? "double.PositiveInfinity" : "double.NegativeInfinity",
            double number => number.ToString("R", CultureInfo.InvariantCulture) + "d",
            char letter => $"(char){(int)letter}",
            _ => $"({type})({((System.IFormattable)value).ToString(null, CultureInfo.InvariantCulture)})",
        };
    }
}
