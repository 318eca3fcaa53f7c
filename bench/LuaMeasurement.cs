using System.Diagnostics;
using Bindings;
using Client.Core;
using Client.Lua;

namespace Bench;

public sealed class LuaMeasurement : Measurement
{
    private const int Calls = 100_000;

    public override void Run(Report report)
    {
        using World world = new();
        BoundClasses.Install();
        Stopwatch binding = Stopwatch.StartNew(); // once, since a program start pays for compiling too
        LuaState state = LuaState.Open();
        nint L = state.GetL();
        report.Print("first Lua state with all classes bound", $"{binding.Elapsed.TotalMilliseconds:0.0} ms", "50 ms");

        LuaHelper.PushObject(L, new GameObject("box"));
        LuaNativeApi.SetGlobal(L, "box");
        LuaNativeApi.PushCFunction(L, Nothing);
        LuaNativeApi.SetGlobal(L, "nothing");
        LuaNativeApi.DoString(L, """
            function _Vector3Ctor_(x, y, z) return { x = x, y = y, z = z } end
            place = box.Transform
            """);
        Time(report, "Lua calls a plain C function", "", "f(i)", "math.abs");
        Time(report, "Lua calls a C# function", "", "f(i)", "nothing");
        Time(report, "Lua reads a number of a bound object", "80 ns", "local x = f.Layer", "box");
        Time(report, "Lua writes a number of a bound object", "80 ns", "f.Layer = 5", "box");
        Time(report, "Lua calls a method of a bound object", "80 ns", "f:SetActive(true)", "box");
        Time(report, "Lua reads an object", "", "local x = f.Transform", "box");
        Time(report, "Lua reads a text", "", "local x = f.Name", "box");
        Time(report, "Lua reads a vector", "", "local x = f.LocalPosition", "place");
        Time(report, "Lua writes a vector", "", "f.LocalPosition = v", "place");
        Time(report, "Lua reads a vector of an object's transform", "", "local x = f.LocalPosition", "box");
        Time(report, "Lua reads a rotation, a new object each time", "", "local x = f.LocalRotation", "place");
        Time(report, "Lua calls a function with vectors and numbers", "", "f(v, v, v, 0, 0, 0, 3, 4, 2, 0)", "GameUtil.PointInRange");
        Time(report, "Lua calls a function with a text", "", "f(v, 'Terrain')", "GameUtil.IsInLayer");
        Time(report, "error raised by C# and caught by Lua", "", "pcall(f.SetActive, i)", "box", 2_000);

        LuaNativeApi.DoString(L, "return function(x) end");
        int function = LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);
        report.Time("C# calls a Lua function", "80 ns", Calls, () =>
        {
            for (int i = 0; i < Calls; i++)
            {
                nint thread = state.GetL();
                LuaNativeApi.GetRef(thread, function);
                LuaNativeApi.lua_pushnumber(thread, i);
                state.Call(1);
            }
        });
        LuaNativeApi.DoString(L, "function OnMeasure() end");
        report.Time("C# calls a global Lua function by name", "", Calls, () =>
        {
            for (int i = 0; i < Calls; i++)
                ScriptFunction.Call("OnMeasure", i);
        });
    }

    private static void Time(Report report, string name, string aim, string statement, string subject, int calls = Calls)
    {
        LuaState state = LuaStateHolder.state!;
        LuaNativeApi.DoString(state.GetL(),
            $"local f, v = {subject}, {{ x = 1, y = 2, z = 3 }}; return function() for i = 1, {calls} do {statement} end end");
        int loop = LuaNativeApi.luaL_ref(state.GetL(), LuaPseudoIndex.Registry);
        report.Time(name, aim, calls, () =>
        {
            LuaNativeApi.GetRef(state.GetL(), loop);
            state.Call(0);
        });
    }

    private static int Nothing(nint L) => 0;
}
