using Bindings;
using Client.Core;
using Client.Lua;
using Client.UI.Events;
using Client.UI.Lists;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Events;
using Engine.UI.Layout;

namespace Bench;

/// <summary>From controls to scripts and back.</summary>
public sealed class PanelMeasurement : Measurement
{
    private const int Calls = 10_000;

    public override void Run(Report report)
    {
        using World world = new();
        BoundClasses.Install();
        LuaState state = LuaState.Open();
        nint L = state.GetL();
        LuaNativeApi.DoString(L, """
            function PoolObjectCreateLuaObj(pool, object) object:SetLuaObj({}) end
            function PoolObjectDoFunc(cell, name, row) cell.row = row end
            function pool() return 'row' end
            """);

        GameObject canvas = new("canvas", typeof(Canvas)), button = Add("button", canvas, typeof(Button));
        EUIMsgHandler panel = canvas.AddComponent<EUIMsgHandler>();
        panel.setMsgTable(Reference(L, "{ onClick = function() end, tick = function() end }"), Reference(L, "{}"));
        panel.Touch(canvas);
        EUIEventListenner listener = button.GetComponent<EUIEventListenner>()!;
        PointerEventData pointer = new(null);
        Time(report, "a click reaches the panel's script", () => listener.OnPointerClick(pointer));
        Time(report, "tick of a panel", panel.OnFrame);

        LoopVerticalScrollRect list = Add("list", canvas, typeof(LoopVerticalScrollRect)).GetComponent<LoopVerticalScrollRect>()!;
        list.Content = (RectTransform)Add("content", list.GameObject, typeof(VerticalLayoutGroup), typeof(ContentSizeFitter)).Transform;
        list.Content.GetComponent<ContentSizeFitter>()!.VerticalFit = FitMode.PreferredSize;
        list.RectTransform.SizeDelta = new(400f, 600f);
        GameObject row = Add("row", canvas, typeof(LayoutElement));
        row.GetComponent<LayoutElement>()!.PreferredHeight = 50f;
        list.prefabSource!.InitPool(row, "row", 20);
        LuaNativeApi.GetGlobal(L, "pool");
        list.prefabSource.SetCellbackGetPrefabNameByIndex(LuaFunctionRef.FromArgument(L, -1));
        list.totalCount = 100_000;
        list.RefillCells();
        int frame = 0;
        report.Time("a list of 100,000 rows scrolls on by one", "", 1, () => list.verticalNormalizedPosition = ++frame % 90_000 / 100_000f);
    }

    private static void Time(Report report, string name, Action action) => report.Time(name, "", Calls, () =>
    {
        for (int i = 0; i < Calls; i++)
            action();
    });

    private static GameObject Add(string name, GameObject parent, params ReadOnlySpan<Type> components)
    {
        GameObject added = new(name, components);
        added.Transform.SetParent(parent.Transform, keepWorldPlacement: false);
        return added;
    }

    private static LuaReference Reference(nint L, string value)
    {
        LuaNativeApi.DoString(L, "return " + value);
        return new LuaReference(L);
    }
}
