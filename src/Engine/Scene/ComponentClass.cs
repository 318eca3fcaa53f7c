using System.Collections.Concurrent;
using System.Reflection;
using Engine.Rendering.Effects;

namespace Engine.Scene;

/// <summary>What the engine finds out once about a component class.</summary>
internal sealed class ComponentClass
{
    private static readonly ConcurrentDictionary<Type, ComponentClass> Classes = new();

    private ComponentClass(Type type)
    {
        LateOrder = type.GetCustomAttribute<LateOrderAttribute>()?.Order ?? 0;
        Required = [.. type.GetCustomAttributes<RequiresAttribute>(inherit: true).Select(requires => requires.Component)];
        foreach (FramePhases phase in FrameLists.Phases)
        {
            if (Overrides(type, "On" + phase)) // an interpolated enumeration would be compiled at the start
                Phases |= phase;
        }
        if (Overrides(type, nameof(ScriptComponent.OnMouseEnter)) || Overrides(type, nameof(ScriptComponent.OnMouseExit)))
            AnyHearsPointer = true;
        HearsTriggers = Overrides(type, nameof(ScriptComponent.OnTriggerEnter)) || Overrides(type, nameof(ScriptComponent.OnTriggerExit));
        foreach (RenderCalls call in Enum.GetValues<RenderCalls>())
        {
            if (call != RenderCalls.None && Overrides(type, "On" + call))
                RenderCalls |= call;
        }
        if (type.IsAssignableTo(typeof(StepEffect)))
            RenderCalls |= RenderCalls.ImageEffect;
    }

    /// <summary>Whether anybody wants to know what the pointer is over; most games never ask.</summary>
    public static bool AnyHearsPointer { get; private set; }

    public FramePhases Phases { get; }

    public RenderCalls RenderCalls { get; }

    public int LateOrder { get; }

    /// <summary>The components that this one can't do without.</summary>
    public Type[] Required { get; }

    public bool HearsTriggers { get; }

    public static ComponentClass Of(Type type) => Classes.GetOrAdd(type, static type => new(type));

    /// <summary>Whether a class gives a callback of <see cref="ScriptComponent"/> a body of its own.</summary>
    public static bool Overrides(Type type, string method)
        => type.GetMethod(method)?.DeclaringType is { } declaring && declaring != typeof(ScriptComponent);
}
