using Engine.UI.Events;

namespace Client.Lua;

/// <summary>Calls script functions when events of the user interface happen.</summary>
public sealed partial class LuaEngineEventListener : ScriptComponent
{
    private readonly Dictionary<UIEventBase, EventBinding> _bindings = new(ReferenceComparer.Instance);

    /// <summary>Pops a script function, which each later happening of the event calls.</summary>
    /// <exception cref="ArgumentException">The event brings a value that scripts can't get.</exception>
    public void AddHandler(UIEventBase target)
    {
        nint L = LuaStateHolder.state!.GetL();
        if (!_bindings.TryGetValue(target, out EventBinding? binding))
            _bindings.Add(target, binding = Bind(target));
        else if (!binding.Unsubscribe()) // somebody has cleared the event, and these functions with it
            binding.Release();
        binding.Subscribe();
        binding.Add(new(L));
    }

    /// <summary>Pops a script function and takes out its first place in the event's list; false when it has none.</summary>
    public bool RemoveHandler(UIEventBase target)
    {
        nint L = LuaStateHolder.state!.GetL();
        bool isRemoved = _bindings.TryGetValue(target, out EventBinding? binding) && binding.Remove(L);
        LuaNativeApi.Pop(L, 1);
        return isRemoved;
    }

    /// <summary>Lets all functions of one event go.</summary>
    public void RemoveHandlers(UIEventBase target)
    {
        if (_bindings.Remove(target, out EventBinding? binding))
            binding.Release();
    }

    public void RemoveAllHandlers()
    {
        foreach (EventBinding binding in _bindings.Values)
            binding.Release();
        _bindings.Clear();
    }

    /// <remarks>Not left to the destroy callback, which objects that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        RemoveAllHandlers();
        base.ReleaseResources();
    }

    private static EventBinding Bind(UIEventBase target) => target switch
    {
        UIEvent happened => BindPlain(happened),
        UIEvent<bool> happened => Bind(happened, 1, LuaNativeApi.lua_pushboolean),
        UIEvent<string> happened => Bind(happened, 1, LuaNativeApi.PushString),
        UIEvent<int> happened => Bind(happened, 1, LuaNativeApi.lua_pushinteger),
        UIEvent<char> happened => Bind(happened, 1, static (L, value) => LuaNativeApi.lua_pushinteger(L, value)),
        UIEvent<byte> happened => Bind(happened, 1, static (L, value) => LuaNativeApi.lua_pushinteger(L, value)),
        UIEvent<float> happened => Bind(happened, 1, static (L, value) => LuaNativeApi.lua_pushnumber(L, value)),
        UIEvent<double> happened => Bind(happened, 1, LuaNativeApi.lua_pushnumber),
        UIEvent<Vector2> happened => Bind(happened, 2, static (L, value) => PushNumbers(L, value.X, value.Y)),
        UIEvent<Vector3> happened => Bind(happened, 3, static (L, value) => PushNumbers(L, value.X, value.Y, value.Z)),
        UIEvent<Color> happened => Bind(happened, 4, static (L, value) => PushNumbers(L, value.R, value.G, value.B, value.A)),
        UIEvent<PointerEventData> happened => Bind(happened, 1, static (L, value) => LuaHelper.PushObject(L, value, nameof(PointerEventData))),
        UIEvent<AxisEventData> happened => Bind(happened, 1, static (L, value) => LuaHelper.PushObject(L, value, nameof(AxisEventData))),
        UIEvent<BaseEventData> happened => Bind(happened, 1, static (L, value) => LuaHelper.PushObject(L, value)),
        _ => throw new ArgumentException("LuaEngineEventHandler got unknown engineEvent type: " + target.GetType()),
    };

    private static EventBinding BindPlain(UIEvent happened)
    {
        EventBinding binding = new();
        Action listener = () => binding.Dispatch<object?>(0, null, null);
        binding.Subscribe = () => happened.AddListener(listener);
        binding.Unsubscribe = () => happened.RemoveListener(listener);
        return binding;
    }

    private static EventBinding Bind<T>(UIEvent<T> happened, int count, Action<nint, T> push)
    {
        EventBinding binding = new();
        Action<T> listener = value => binding.Dispatch(count, push, value);
        binding.Subscribe = () => happened.AddListener(listener);
        binding.Unsubscribe = () => happened.RemoveListener(listener);
        return binding;
    }

    private static void PushNumbers(nint L, params ReadOnlySpan<float> values)
    {
        foreach (float value in values)
            LuaNativeApi.lua_pushnumber(L, value);
    }
}
