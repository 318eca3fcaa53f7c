using Client.Core;

namespace Client.Lua;

/// <summary>The game's Lua interpreter: its global functions, its module loader and guarded calls into scripts.</summary>
public sealed class LuaState : IDisposable
{
    private const string ClassTableChunk =
        "\r\nfunction createcstable(mt,cst,csmt)\r\n\tcst.__index  =   cs_index(mt)\r\n\tcst.__newindex = cs_newindex(mt)\r\n"
        + "\tcsmt.__index = csmt_index(mt)\r\n\tcsmt.__newindex = csmt_newindex(mt);\r\nend\r\n";

    /// <summary>Lua's own ways to compile a text refuse precompiled chunks too.</summary>
    private const string TextsOnlyChunk = """
        local load_text, load_pieces = loadstring, load
        local refusal = 'only script texts can be loaded, no precompiled ones'
        local function is_precompiled(text) return type(text) == 'string' and text:byte() == 27 end
        function loadstring(text, name)
            if type(text) == 'string' then text = text:gsub('^\239\187\191', '') end -- the byte order mark
            if is_precompiled(text) then return nil, refusal end
            return load_text(text, name)
        end
        function load(read, name)
            local is_begun = false
            return load_pieces(function()
                local piece = read()
                if not is_begun and is_precompiled(piece) then error(refusal, 0) end
                is_begun = is_begun or piece ~= ''
                return piece
            end, name)
        end
        package.loaders[2] = function(module)
            local tried = ''
            for pattern in package.path:gmatch('[^;]+') do
                local path = pattern:gsub('%?', function() return (module:gsub('%.', '/')) end)
                local file = io.open(path, 'rb')
                if file then
                    local text = file:read('*a')
                    file:close()
                    local chunk, problem = loadstring((text:gsub('^#[^\n]*', '')), '@' .. path)
                    return chunk or error(("error loading module '%s' from file '%s':\n\t%s"):format(module, path, problem), 0)
                end
                tried = tried .. ("\n\tno file '%s'"):format(path)
            end
            return tried
        end
        """;

    private const string BootstrapChunk = "\r\nrequire 'Types.Vector2'\r\nrequire 'Types.Vector3'\r\nrequire 'Types.Rect'\r\n";

    private readonly nint _mainState;
    private readonly int _errorHandler;
    private bool _isClosed;

    public LuaState()
    {
        _mainState = LuaNativeApi.luaL_newstate();
        nint L = GetL();
        LuaNativeApi.luaL_openlibs(L);

        LuaNativeApi.PushString(L, "LUA BRIDGE LOADED");
        LuaNativeApi.lua_pushboolean(L, true);
        LuaNativeApi.lua_settable(L, LuaPseudoIndex.Registry);
        LuaNativeApi.lua_atpanic(L, LuaHelper.PanicHandler);

        SetGlobalFunction(L, "warn", LuaHelper.StockWarn);
        SetGlobalFunction(L, "print", LuaHelper.StockPrint);
        SetGlobalFunction(L, "logWarn", LuaHelper.StockLogWarn);
        SetGlobalFunction(L, "pcall", LuaHelper.StockPCall);
        SetGlobalFunction(L, "loadfile", LuaHelper.StockLoadFile);
        SetGlobalFunction(L, "dofile", LuaHelper.StockDoFile);

        LuaNativeApi.PushCFunction(L, LuaHelper.TracebackHandler);
        _errorHandler = LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);

        if (LuaHelper.LoadString(L, ClassTableChunk + TextsOnlyChunk, "mtindex2") != 0 || LuaNativeApi.lua_pcall(L, 0, -1, 0) != 0)
        {
            Log.Info("Init mtindex error");
            return;
        }
        LuaRegEntry.RegisterLibrary(L, "Debug",
            new("GetObjectCount", LuaHelper.GetObjectCount),
            new("LogError", LuaHelper.LogError),
            new("LogWarning", LuaHelper.LogWarning),
            new("LogInfo", LuaHelper.LogInfo));
        PutModuleLoaderFirst(L);
        LuaNativeApi.lua_settop(L, 0);
    }

    /// <summary>The folder below which modules are looked up.</summary>
    internal string ScriptFolder { get; set; } = "";

    /// <summary>What the scripts did when they got each object, by its address; none unless a developer wants to know.</summary>
    internal Dictionary<nint, string>? ObjectOrigins { get; set; }

    /// <summary>How many reports on objects have been written, by the names of their files.</summary>
    internal Dictionary<string, int> Reports { get; } = [];

    /// <summary>Starts the game's Lua with all classes and functions that scripts see. An earlier one is forgotten.</summary>
    public static LuaState Open()
    {
        NativeEngineCallbacks.ClearLuaState();
        LuaState state = new();
        LuaStateHolder.state = state;
        nint L = state.GetL();
        NativeEngineCallbacks.SetupLuaState(L);
        LuaClassRegistrar.RegisterAllMembers(L);
        LuaClassRegistrar.DeclareAllClasses(L);
        LuaHelper.CreateUserdataCache(L);
        LuaFunctionTables.RegisterAll(L);
        return state;
    }

    /// <summary>Ends the scripts and lets go of all that they hold.</summary>
    public void Dispose()
    {
        if (_isClosed)
            return;
        _isClosed = true;
        LuaNativeApi.lua_close(_mainState);
        if (LuaStateHolder.state == this)
            LuaStateHolder.state = null;
    }

    /// <summary>The Lua thread that is running now: a coroutine, or the main thread.</summary>
    public nint GetL()
    {
        Engine.MainThread.Assert();
        return LuaNativeApi.lua_runningthread(_mainState);
    }

    /// <summary>Loads the script modules that the bridge itself needs.</summary>
    public bool Start() => RunChunk(BootstrapChunk, "chunk");

    /// <summary>Runs a script text; its errors are logged, but one that doesn't compile only gives false.</summary>
    public bool RunChunk(string chunk, string chunkName)
    {
        nint L = GetL();
        int top = LuaNativeApi.lua_gettop(L);
        if (LuaHelper.LoadString(L, chunk, chunkName) != 0)
        {
            LuaNativeApi.lua_settop(L, top);
            return false;
        }
        bool succeeded = PCall(0, -1);
        LuaNativeApi.lua_settop(L, top);
        return succeeded;
    }

    /// <summary>Calls the function below its arguments on the stack, without results. An error is logged.</summary>
    public void Call(int arguments)
    {
        nint L = GetL();
        if (LuaNativeApi.CallHandled(L, arguments, 0, _errorHandler) == 0)
            return;
        Log.Error(LuaErrors.Describe(L));
        LuaNativeApi.Pop(L, 1);
    }

    /// <summary>
    /// Calls the function below its arguments on the stack; -1 results are all it gives. After a failure, which is logged,
    /// the message lies on the stack in their place, for the caller to pop.
    /// </summary>
    public bool PCall(int arguments, int results)
    {
        nint L = GetL();
        if (LuaNativeApi.CallHandled(L, arguments, results, _errorHandler) == 0)
            return true;
        Log.Error(LuaErrors.Describe(L));
        return false;
    }

    /// <summary>As <see cref="PCall"/>, but the caller logs the message.</summary>
    internal bool TryCall(nint L, int arguments, int results) => LuaNativeApi.CallHandled(L, arguments, results, _errorHandler) == 0;

    /// <summary>
    /// As <see cref="PCall"/>, for a function that lies on the stack twice, with a copy below it. After a failure the
    /// message names the function.
    /// </summary>
    public bool PCallWithInfo(int arguments, int results)
    {
        if (PCall(arguments, results))
            return true;
        nint L = GetL();
        string? message = LuaNativeApi.ToString(L, -1);
        LuaNativeApi.Pop(L, 1);
        LuaNativeApi.lua_pushvalue(L, -1);
        LuaNativeApi.PushString(L, $"{message}\ncallback: {FormatFunctionInfo()}");
        return false;
    }

    /// <summary>Pops a function and lets the scripts describe it.</summary>
    public string FormatFunctionInfo()
    {
        nint L = GetL();
        LuaNativeApi.GetGlobal(L, "FormatFunctionInfo");
        string text = "failed to call FormatFunctionInfo";
        if (LuaNativeApi.IsFunction(L, -1))
        {
            LuaNativeApi.lua_pushvalue(L, -2);
            PCall(1, 1);
            text = LuaNativeApi.ToString(L, -1) ?? "";
        }
        LuaNativeApi.Pop(L, 2);
        return text;
    }

    public string GetFunctionInfo(int reference)
    {
        LuaNativeApi.GetRef(GetL(), reference);
        return FormatFunctionInfo();
    }

    private static void SetGlobalFunction(nint L, string name, LuaCFunction function)
    {
        LuaNativeApi.PushCFunction(L, function);
        LuaNativeApi.SetGlobal(L, name);
    }

    /// <remarks>The loaders that Lua brings along move up by one and are asked afterwards.</remarks>
    private static void PutModuleLoaderFirst(nint L)
    {
        LuaNativeApi.PushCFunction(L, LuaHelper.ModuleLoader);
        int loader = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.lua_getfield(L, LuaPseudoIndex.Globals, "package");
        LuaNativeApi.lua_getfield(L, -1, "loaders");
        int loaders = LuaNativeApi.lua_gettop(L);
        for (int i = LuaNativeApi.TableLength(L, loaders); i >= 1; i--)
        {
            LuaNativeApi.lua_rawgeti(L, loaders, i);
            LuaNativeApi.lua_rawseti(L, loaders, i + 1);
        }
        LuaNativeApi.lua_pushvalue(L, loader);
        LuaNativeApi.lua_rawseti(L, loaders, 1);
    }
}
