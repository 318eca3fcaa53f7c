/*
 * Checks how scripts find, move, re-parent and destroy scene objects and reach their components.
 * The constructor builds the tree and makes each object a Lua global under its own name, along
 * with the helpers names and path. The tests run short expressions and compare the returned text,
 * mostly full paths, since two objects are both called door. Tests that concern components or
 * rendering first call AddRenderers.
 */
using Client.Lua;
using Engine.Rendering.Renderers;

namespace Client.Tests.Lua;

/// <summary>The scene object as scripts use it, over a tree room(hall(door, lamp(bulb)), yard(door)), with the yard inactive.</summary>
public sealed class SceneObjectTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();

    public SceneObjectTests()
    {
        GameObject room = Add("room", null);
        GameObject hall = Add("hall", room);
        Add("door", hall);
        Add("bulb", Add("lamp", hall));
        GameObject yard = Add("yard", room);
        // Add stores by name, so from here on the global door is the one in the yard, not the one
        // in the hall.
        Add("door", yard).Tag = "exit";
        yard.SetActive(false);
        _host.Run("function names(list) local t = {}; for i, v in ipairs(list) do t[i] = v.Name end return table.concat(t, ' ') end");
        // Builds the full path by recursion, so the bulb gives room.hall.lamp.bulb. For nil it
        // returns nil, which Run reports as "nil", so a failed search needs no case of its own.
        _host.Run("function path(o) return o and ((o.Parent and path(o.Parent) .. '.' or '') .. o.Name) end");
    }

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// FindChild follows the part before the last slash exactly and looks for the last name at any
    /// depth: 'hall/bulb' is found though the lamp lies between, but 'lamp/bulb' is not, as the
    /// lamp is no direct child of the room. FindDirect wants the exact path. FindChildDirect and
    /// FindChildByPrefix stay with direct children unless true is passed. An empty prefix matches
    /// the first child. GetChild counts from 0, so 1 is the yard.
    /// </summary>
    [Theory]
    [InlineData("room:FindChild('hall/door')", "room.hall.door")]
    [InlineData("room:FindChild('door')", "room.hall.door")]
    [InlineData("room:FindChild('hall/bulb')", "room.hall.lamp.bulb")]
    [InlineData("room:FindChild('lamp/bulb')", "nil")]
    [InlineData("hall:FindChild('../yard')", "room.yard")]
    [InlineData("room:FindChild('/hall')", "nil")]
    [InlineData("room:FindChild('hall//door')", "nil")]
    [InlineData("room:FindChild('.')", "room")]
    [InlineData("room:FindChildDirect('door')", "nil")]
    [InlineData("room:FindChildDirect('door', true)", "room.hall.door")]
    [InlineData("room:FindChildDirect('..')", "nil")]
    [InlineData("hall:FindChildDirect('..')", "room")]
    [InlineData("room:FindChildByPrefix('bu')", "nil")]
    [InlineData("room:FindChildByPrefix('bu', true)", "room.hall.lamp.bulb")]
    [InlineData("room:FindChildByPrefix('')", "room.hall")]
    [InlineData("room:FindDirect('hall/lamp/bulb')", "room.hall.lamp.bulb")]
    [InlineData("room:FindDirect('bulb')", "nil")]
    [InlineData("GameObject.Find('lamp')", "room.hall.lamp")]
    [InlineData("hall.Parent", "room")]
    [InlineData("room.Parent", "nil")]
    [InlineData("bulb.Root", "room")]
    [InlineData("room:GetChild(1)", "room.yard")]
    public void ScriptFindsObjects(string search, string result) => Assert.Equal(result, _host.Run($"return path({search})"));

    /// <summary>
    /// A failed FindChild returns no value at all, FindDirect one nil. Children is a Lua list
    /// counted from 1, while GetChild counts from 0. In the panel case the depths 3, 1, 1 are
    /// renumbered upwards from 10 in their old order, ties in tree order: lamp 11, bulb 12, hall
    /// 13. The highest is returned first and the rest listed in tree order. Since pairs has no
    /// fixed order, the result must not depend on which panel was added first.
    /// </summary>
    [Theory]
    [InlineData("return select('#', room:FindChild('none'))", "0")]
    [InlineData("return select('#', room:FindDirect('none'))", "1")]
    [InlineData("bulb.Parent = nil; bulb.Position = { x = 1, y = 2, z = 3 }; return bulb.Transform.LocalPosition.z", "3")]
    [InlineData("room:Translate({ x = 5 }); return bulb.Position.x", "5")]
    [InlineData("room.LocalRotation = Rotations.FromEuler(0, 90, 0); room.LocalRotation = nil; return room.LocalRotation.W", "1")]
    [InlineData("return tostring(bulb:IsChildOf(hall)) .. tostring(hall:IsChildOf(bulb))", "truefalse")]
    [InlineData("local first = room:GetChild(0); first:SetAsLastSibling(); return tostring(room.Children[room.ChildCount] == first)", "true")]
    [InlineData("bulb:SetParent(room, false); return tostring(bulb.Parent == room)", "true")]
    [InlineData("room:SetLayer(7); return hall.Layer + bulb.Layer", "14")]
    [InlineData("room:SetLayer(7, false); return room.Layer + bulb.Layer", "7")]
    [InlineData("room:SetLayer(7, 1); return room.Layer + bulb.Layer", "14")]
    [InlineData("local new = GameObject.GameObject('new'); new.Parent = room; return names({ new }) .. room.ChildCount", "new3")]
    [InlineData("lamp:Destroy(); return path(hall:FindChild('bulb'))", "nil")]
    [InlineData("return #room:GetRenderersInChildren()", "2")]
    [InlineData("room:RenderHide(true); local t = room:GetRenderersInChildren(); return tostring(t[1].Enabled) .. tostring(t[2].Enabled)", "falsetrue")]
    [InlineData("""
        for o, depth in pairs({ [hall] = 3, [lamp] = 1, [bulb] = 1 }) do o:AddComponent('WKPanel').Depth = depth end
        local last, t = room:BringUIPanelTopDepth('10'), {}
        for i, panel in ipairs(room:GetComponentsInChildren('WKPanel')) do t[i] = panel.Name .. panel.Depth end
        return last .. table.concat(t)
        """, "13hall13lamp11bulb12")]
    public void ScriptWorksOnObjects(string script, string result)
    {
        AddRenderers();
        Assert.Equal(result, _host.Run(script));
    }

    /// <summary>
    /// Destroy and SetUIUserData give nothing true, so 'or' serves to run a second expression after
    /// them. GetComponentInChildren can fall back to the inactive yard once the hall is destroyed,
    /// whereas GetComponentsInChildren counts inactive objects only when true is passed. Lookup by
    /// a base class returns the component under its real class, so asking for Renderer yields a
    /// MeshRenderer value. Component names are case-sensitive.
    /// </summary>
    [Theory]
    [InlineData("room:GetComponent('MeshRenderer')", "nil")]
    [InlineData("hall:GetComponent('meshrenderer')", "nil")]
    [InlineData("hall:GetComponent(5)", "nil")]
    [InlineData("hall:GetComponent('MeshRenderer').Name", "hall")]
    [InlineData("hall:GetComponent('Renderer') == hall:GetComponent('MeshRenderer')", "true")]
    [InlineData("getmetatable(hall:GetComponent('Renderer')).name", "MeshRenderer")]
    [InlineData("room:GetComponentInChildren('Renderer').Name", "hall")]
    [InlineData("room:FindChild('yard'):GetComponentInChildren('Renderer').Name", "yard")]
    [InlineData("hall:Destroy() or room:GetComponentInChildren('Renderer').Name", "yard")]
    [InlineData("#room:GetComponentsInChildren('Renderer')", "1")]
    [InlineData("#room:GetComponentsInChildren('Renderer', true)", "2")]
    [InlineData("bulb:GetComponentInParent('Renderer').Name", "hall")]
    [InlineData("bulb.Transform:GetComponentsInParent('Renderer')[1].Name", "hall")]
    [InlineData("#hall:GetComponents('Component')", "2")]
    [InlineData("#hall:GetComponents('Nothing')", "0")]
    [InlineData("bulb:AddComponent('MeshFilter').GameObject == bulb", "true")]
    [InlineData("bulb:AddComponent('Transform')", "nil")]
    [InlineData("bulb:AddComponent('GameObject')", "nil")]
    [InlineData("bulb:AddComponent('UIUserData') and bulb:GetUIUserData()", "0")]
    [InlineData("bulb:GetUIUserData()", "")]
    [InlineData("bulb:SetUIUserData(12) or bulb:GetUIUserData()", "12")]
    public void ScriptNamesComponents(string expression, string result)
    {
        AddRenderers();
        Assert.Equal(result, _host.Run($"return {expression}"));
    }

    /// <summary>
    /// The functions are taken from mtGameObject so that a wrong self can be passed. StartsWith
    /// requires the message to lead the text, with any traceback after it. The Destroy case shows
    /// that a child is unusable as soon as its parent is destroyed, before a frame has run.
    /// </summary>
    [Theory]
    [InlineData("mtGameObject.get_Position(5)", "Lua traceback:")]
    [InlineData("mtGameObject.FindChild({}, 'a')", "Lua traceback:")]
    [InlineData("mtGameObject.get_Position(room.Transform)", "get_Position #1 must be GameObject, got Transform")]
    [InlineData("mtGameObject.SetActive('room', true)", "nullobj call")]
    [InlineData("mtGameObject.GetComponent(room.Transform, 'Transform')", "nullobj call")]
    [InlineData("mtGameObject.GetComponent({}, 'Transform')", "GetObj: wrong value type: table")]
    [InlineData("room:Destroy() or hall.Position", "nullobj call")]
    [InlineData("room:DestroyNow() or room:FindChild('hall')", "nullobj call")]
    [InlineData("room:BringUIPanelTopDepth({})", "BringUIPanelTopDepth #2 must be a integer")]
    [InlineData("room:GetChild(9)", "GetChild: System.ArgumentOutOfRangeException")]
    [InlineData("room:FindChild()", "argument 2: text expected, got no value")]
    public void MisuseIsAnError(string expression, string message) => Assert.StartsWith(message, _host.Run($"return {expression}"));

    /// <summary>
    /// Makes an object, hangs it below parent, or at the top when parent is null, and stores it as
    /// a Lua global. A later object of the same name replaces the earlier global, though both stay
    /// in the tree.
    /// </summary>
    private GameObject Add(string name, GameObject? parent)
    {
        GameObject added = new(name);
        added.Transform.SetParent(parent?.Transform);
        LuaHelper.PushObject(_host.L, added);
        LuaNativeApi.SetGlobal(_host.L, name);
        return added;
    }

    /// <summary>One in the hall, one in the yard, which is inactive.</summary>
    private static void AddRenderers()
    {
        GameObject.Find("hall")!.AddComponent<MeshRenderer>();
        // Reached through the active room, because the yard itself is inactive. Its renderer is
        // what separates searches that include inactive objects from those that skip them: 2 found
        // against 1.
        GameObject.Find("room")!.Transform.Find("yard")!.GameObject.AddComponent<MeshRenderer>();
    }
}
