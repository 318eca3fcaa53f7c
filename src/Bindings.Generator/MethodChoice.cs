using System.Text;

namespace Bindings.Generator;

/// <summary>Writes the choice among several methods of one name by the arguments that a script passes.</summary>
internal static class MethodChoice
{
    /// <summary>Two methods that no argument tells apart; none if all is well.</summary>
    public static (MethodCall First, MethodCall Second)? FindClash(IReadOnlyList<MethodCall> calls)
    {
        for (int i = 0; i < calls.Count; i++)
        {
            for (int k = i + 1; k < calls.Count; k++)
            {
                if (calls[i].FitsCount == calls[k].FitsCount && calls[i].Exact(calls) == calls[k].Exact(calls))
                    return (calls[i], calls[k]);
            }
        }
        return null;
    }

    /// <summary>
    /// The exact one is meant, else one that the arguments can be converted for. Scripts may pass more than a method takes,
    /// the class of its result for example.
    /// </summary>
    public static void Write(StringBuilder text, string member, IReadOnlyList<MethodCall> calls)
    {
        List<MethodCall> shortFirst = calls.OrderBy(call => call.IsOpenEnded).ThenBy(call => call.Last).ThenBy(call => call.Rank).ToList();
        List<MethodCall> longFirst = calls.OrderByDescending(call => call.Last).ThenBy(call => call.Rank).ToList();
        text.Append("        int count = LuaNativeApi.lua_gettop(L);\n        int form =\n");
        foreach (MethodCall call in shortFirst)
            Add($"{call.FitsCount} && {call.Exact(calls)}", call);
        foreach (MethodCall call in longFirst)
            Add($"count > {call.Last} && {call.Exact(calls)}", call);
        foreach (MethodCall call in shortFirst)
            Add($"count <= {call.Last} && {call.Loose()}", call);
        foreach (MethodCall call in longFirst)
            Add(call.Loose(), call);
        text.Append("            -1;\n        switch (form)\n        {\n");
        for (int i = 0; i < shortFirst.Count; i++)
            text.Append($"            case {i}:\n            {{\n{Indent(shortFirst[i].Body, "                ")}            }}\n");
        text.Append($"            default:\n                throw LuaArgument.NoneFits(\"{member}\");\n        }}\n");

        void Add(string condition, MethodCall call) => text.Append($"            {condition} ? {shortFirst.IndexOf(call)} :\n");
    }

    public static string Indent(string body, string indent)
        => string.Concat(body.Split(['\n'], System.StringSplitOptions.RemoveEmptyEntries).Select(line => $"{indent}{line}\n"));
}
