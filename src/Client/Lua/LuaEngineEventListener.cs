using Engine.UI.Events;

namespace Client.Lua;

/// <summary>Calls script functions when events of the user interface happen.</summary>
/// <remarks>
/// Each function listens to its event by itself, and the rules of <see cref="UIEvent"/> hold. One that is taken back isn't called any
/// more, not even by an event that happens just now.
/// </remarks>
public sealed class LuaEngineEventListener : ScriptComponent
{
    private readonly List<EventBinding> _bindings = []; // in the order in which they came; a function may be there twice

    /// <summary>Pops a script function, which each later happening of the event calls.</summary>
    /// <exception cref="LuaException">The event brings a value that scripts can't get.</exception>
    public void AddHandler(UIEventBase target)
    {
        if (_bindings.Count == _bindings.Capacity) // a panel may outlive thousands of controls
            Remove(static binding => binding.Event.Owner is { } owner && !owner.Exists());
        LuaReference function = new(LuaStateHolder.state!.GetL());
        _bindings.Add(new(target, function, Listen(target, function)));
    }

    /// <summary>Pops a script function and takes out its first place in the event's list; false when it has none.</summary>
    public bool RemoveHandler(UIEventBase target)
    {
        nint L = LuaStateHolder.state!.GetL();
        EventBinding? binding = _bindings.Find(binding =>
        {
            LuaNativeApi.GetRef(L, binding.Function.Ref);
            bool isSame = binding.Event == target && LuaNativeApi.lua_rawequal(L, -1, -2);
            LuaNativeApi.Pop(L, 1);
            return isSame;
        });
        LuaNativeApi.Pop(L, 1);
        Remove(other => other == binding);
        return binding is not null;
    }

    /// <summary>Lets all functions of one event go.</summary>
    public void RemoveHandlers(UIEventBase target) => Remove(binding => binding.Event == target);

    public void RemoveAllHandlers() => Remove(static _ => true);

    /// <remarks>Not left to the destroy callback, which objects that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        RemoveAllHandlers();
        base.ReleaseResources();
    }

    private void Remove(Predicate<EventBinding> isMeant) => _bindings.RemoveAll(binding =>
    {
        if (!isMeant(binding))
            return false;
        binding.Stop();
        binding.Function.Release();
        return true;
    });

    /// <summary>Has an event call a function with its values.</summary>
    /// <returns>What ends that.</returns>
    private static Action Listen(UIEventBase target, LuaReference function) => target switch
    {
        UIEvent happened => Listen(happened, () => Call(function)),
        UIEvent<bool> happened => Listen(happened, value => Call(function, value)),
        UIEvent<string> happened => Listen(happened, value => Call(function, value)),
        UIEvent<int> happened => Listen(happened, value => Call(function, value)),
        UIEvent<char> happened => Listen(happened, value => Call(function, value)),
        UIEvent<byte> happened => Listen(happened, value => Call(function, value)),
        UIEvent<float> happened => Listen(happened, value => Call(function, value)),
        UIEvent<double> happened => Listen(happened, value => Call(function, value)),
        UIEvent<Vector2> happened => Listen(happened, value => Call(function, value.X, value.Y)),
        UIEvent<Vector3> happened => Listen(happened, value => Call(function, value.X, value.Y, value.Z)),
        UIEvent<Color> happened => Listen(happened, value => Call(function, value.R, value.G, value.B, value.A)),
        UIEvent<PointerEventData> happened => Listen(happened, value => Call(function, ScriptValue.Of(value))),
        UIEvent<AxisEventData> happened => Listen(happened, value => Call(function, ScriptValue.Of(value))),
        UIEvent<BaseEventData> happened => Listen(happened, value => Call(function, ScriptValue.Of(value))),
        _ => throw new LuaException("LuaEngineEventHandler got unknown engineEvent type: " + target.GetType()),
    };

    private static Action Listen(UIEvent happened, Action listener)
    {
        happened.AddListener(listener);
        return () => happened.RemoveListener(listener);
    }

    private static Action Listen<T>(UIEvent<T> happened, Action<T> listener)
    {
        happened.AddListener(listener);
        return () => happened.RemoveListener(listener);
    }

    private static void Call(LuaReference function, params ReadOnlySpan<ScriptValue> values)
    {
        using ScriptAnswer answer = function.Ask(values);
        if (answer.Error is { } error)
            Log.Error("LuaEngineEventHandler failed to call callback: " + error);
    }

    private sealed record EventBinding(UIEventBase Event, LuaReference Function, Action Stop);
}
