/*
 * Lets a script function serve as a C# delegate. ReadCallback gives the expression that reads the
 * argument and has WriteCallback write an extension method on LuaFunctionRef for the delegate's
 * type, kept in types.Callbacks under the type's full name. The delegate is bound to that method,
 * which pushes its values, runs the function and reads the answer. Both return null when a type
 * can't cross.
 */
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;

namespace Bindings.Generator;

internal sealed partial class TypeCrossing
{
    private static readonly Regex NotInNames = new("\\W+");

    /// <summary>Reads a script function as a delegate; equal functions give equal delegates.</summary>
    private string? ReadCallback(INamedTypeSymbol type, string index)
    {
        if (types.Callbacks is not { } callbacks)
            return null;
        string name = NameOf(type), thread = Checked("Function", index);
        // Runs of other characters become one underscore: global::System.Action<int> gives
        // CallSystem_Action_int_.
        string call = "Call" + NotInNames.Replace(name.Replace("global::", ""), "_");
        if (!callbacks.ContainsKey(name))
        {
            bool isStrict = IsStrict;
            IsStrict = false; // what a function answers is for whoever calls it
            string? text = WriteCallback(type, call);
            // Put back before the null check, so a delegate that can't cross doesn't change how
            // the caller's next arguments are read.
            IsStrict = isStrict;
            if (text is null)
                return null;
            callbacks.Add(name, text);
        }
        string function = Member is { } member ? $"LuaFunctionOwners.{member.Use}({thread}, {index}, self, \"{member.Name}\")" : $"LuaFunctionRef.ForDelegate({thread}, {index})";
        // An identifier can't hold a minus, so index -1 gives the variable callback1.
        return $"{function} is {{ }} callback{index.TrimStart('-')} ? new {name}(callback{index.TrimStart('-')}.{call}) : null";
    }

    /// <summary>Writes what a delegate runs: it passes its values to the script function and takes the result. None when scripts can't.</summary>
    private string? WriteCallback(INamedTypeSymbol type, string name)
    {
        IMethodSymbol? signature = type.DelegateInvokeMethod;
        // Values only go in: a ref or out parameter rules the delegate out.
        if (signature is null || signature.Parameters.Any(parameter => parameter.RefKind is not (RefKind.None or RefKind.In)))
            return null;
        string parameters = "", pushes = "";
        for (int i = 0; i < signature.Parameters.Length; i++)
        {
            if (Push(signature.Parameters[i].Type, $"value{i}") is not { } push)
                return null;
            string mark = signature.Parameters[i].RefKind == RefKind.In ? "in " : "";
            parameters += $", {mark}{NameOf(signature.Parameters[i].Type)} value{i}";
            pushes += $"        {push}\n";
        }
        string? read = signature.ReturnsVoid ? "" : Read(signature.ReturnType, "-1");
        if (read is null)
            return null;
        // The answer lies at -1 while it is read, and the finally pops it even if reading throws.
        // A void delegate asks for 0 results, so it has nothing to pop.
        string end = signature.ReturnsVoid
            ? $"        LuaFunctionRef.Run(L, {signature.Parameters.Length}, 0);\n"
            : $$"""
                    if (!LuaFunctionRef.Run(L, {{signature.Parameters.Length}}, 1))
                        return default;
                    try
                    {
                        return {{read}};
                    }
                    finally
                    {
                        LuaNativeApi.Pop(L, 1);
                    }

            """;
        // Begin comes first, because it supplies the L that the pushes use.
        return $$"""
                public static {{NameOf(signature.ReturnType)}} {{name}}(this LuaFunctionRef callback{{parameters}})
                {
                    if (!callback.Begin(out nint L))
                        return{{(signature.ReturnsVoid ? "" : " default")}};
            {{pushes}}{{end}}    }

            """;
    }
}
