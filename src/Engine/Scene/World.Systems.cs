using System.Runtime.CompilerServices;

namespace Engine.Scene;

public sealed partial class World
{
    private static int _slotCount;

    private readonly Lock _systemLock = new();
    private readonly List<WorldSystem> _systems = []; // in the order in which they were made
    private readonly List<FrameSystem> _frameSystems = [];
    private WorldSystem?[] _slots = new WorldSystem?[64]; // by Slot<T>.Index

    /// <summary>The system of a class, made at its first use.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)] // so that the slot is a constant at each call
    public T System<T>() where T : WorldSystem, new()
    {
        WorldSystem?[] slots = _slots;
        int index = Slot<T>.Index;
        return (uint)index < (uint)slots.Length && slots[index] is { } system ? Unsafe.As<T>(system) : MakeSystem<T>(); // a slot holds one class only
    }

    private T MakeSystem<T>() where T : WorldSystem, new()
    {
        lock (_systemLock) // other threads may be the first to ask for one
        {
            int index = Slot<T>.Index;
            if (index < _slots.Length && _slots[index] is T found)
                return found;
            T created = new(); // which may make others
            if (index >= _slots.Length)
                Array.Resize(ref _slots, index * 2);
            _systems.Add(created);
            if (created is FrameSystem inFrame)
                _frameSystems.Add(inFrame);
            Volatile.Write(ref _slots[index], created);
            return created;
        }
    }

    /// <remarks>What scripts hand to a system may break it in the middle; the frame goes on without the rest of its turn.</remarks>
    private void RunSystems(Action<FrameSystem> call)
    {
        for (int i = 0; i < _frameSystems.Count; i++) // a system may be the first to need another
            Guard.Run(_frameSystems[i], call);
    }

    /// <remarks>The last one first: it may need those that were there before.</remarks>
    private void ShutDownSystems()
    {
        while (_systems.Count > 0)
        {
            WorldSystem last = _systems[^1];
            _systems.RemoveAt(_systems.Count - 1);
            Guard.Run(last, static system => system.ShutDown());
        }
    }

    /// <summary>Forgets what the scene has set beside its objects.</summary>
    private void EndSceneState()
    {
        for (int i = 0; i < _slots.Length; i++)
        {
            if (_slots[i] is not SceneState ended)
                continue;
            _slots[i] = null;
            _systems.Remove(ended);
            Guard.Run(ended, static system => system.ShutDown());
        }
    }

    /// <summary>The place of a class of systems, the same in every world.</summary>
    private static class Slot<T>
    {
        public static readonly int Index = Interlocked.Increment(ref _slotCount) - 1;
    }
}
