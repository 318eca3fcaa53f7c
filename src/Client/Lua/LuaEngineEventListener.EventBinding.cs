using System.Runtime.InteropServices;

namespace Client.Lua;

public sealed partial class LuaEngineEventListener
{
    /// <summary>The script functions that one event calls, in the order they were added; one may stand there twice.</summary>
    private sealed class EventBinding
    {
        private readonly List<LuaReference> _functions = [];

        /// <summary>The calls in progress, innermost last: an event may happen again inside one of its own functions.</summary>
        private readonly List<Progress> _running = [];

        public Action Subscribe { get; set; } = () => { };

        /// <summary>False when the event didn't call this binding any more.</summary>
        public Func<bool> Unsubscribe { get; set; } = () => false;

        public void Add(LuaReference function) => _functions.Add(function);

        /// <summary>Removes the function on top of the stack, which stays there.</summary>
        public bool Remove(nint L)
        {
            for (int i = 0; i < _functions.Count; i++)
            {
                LuaNativeApi.GetRef(L, _functions[i].Ref);
                bool isSame = LuaNativeApi.lua_rawequal(L, -1, -2);
                LuaNativeApi.Pop(L, 1);
                if (!isSame)
                    continue;
                _functions[i].Release();
                _functions.RemoveAt(i);
                foreach (ref Progress progress in CollectionsMarshal.AsSpan(_running))
                {
                    if (i < progress.Next)
                        progress.Next--;
                    if (i < progress.End)
                        progress.End--;
                }
                return true;
            }
            return false;
        }

        /// <summary>Lets all functions go and ends the calls in progress.</summary>
        public void Release()
        {
            Unsubscribe();
            foreach (LuaReference function in _functions)
                function.Release();
            _functions.Clear();
            foreach (ref Progress progress in CollectionsMarshal.AsSpan(_running))
                progress.End = 0;
        }

        /// <summary>Calls every function that stands in the list now, each with the values of the event.</summary>
        public void Dispatch<T>(int count, Action<nint, T>? push, T value)
        {
            if (LuaStateHolder.state is not { } state)
                return;
            nint L = state.GetL();
            int top = LuaNativeApi.lua_gettop(L);
            LuaNativeApi.lua_checkstack(L, 2 * count + 2);
            push?.Invoke(L, value);
            int depth = _running.Count;
            _running.Add(new() { End = _functions.Count });
            while (_running[depth].Next < _running[depth].End)
            {
                int next = _running[depth].Next;
                CollectionsMarshal.AsSpan(_running)[depth].Next++;
                Call(state, L, _functions[next], count);
            }
            _running.RemoveAt(depth);
            LuaNativeApi.lua_settop(L, top);
        }

        private static void Call(LuaState state, nint L, LuaReference function, int count)
        {
            int top = LuaNativeApi.lua_gettop(L);
            LuaNativeApi.GetRef(L, function.Ref);
            for (int i = 1; i <= count; i++)
                LuaNativeApi.lua_pushvalue(L, top - count + i);
            if (!state.PCall(count, 0))
                Engine.Log.Error("LuaEngineEventHandler failed to call callback: " + LuaNativeApi.ToString(L, -1));
            LuaNativeApi.lua_settop(L, top);
        }

        private struct Progress
        {
            public int Next;
            public int End;
        }
    }
}
