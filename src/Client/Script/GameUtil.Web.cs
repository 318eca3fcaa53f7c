using System.Collections;
using Client.Settings;
using Client.Core;
using Client.Lua;
using Engine;
using Engine.Assets;
using Engine.Web;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Requests to web servers. Each function returns whether the request has started; its outcome reaches a script function later.</summary>
public static partial class GameUtil
{
    /// <summary>Loads a page into a file; the function gets success, address, path, and the bytes or an error text.</summary>
    public static int downLoadUrl(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "downLoadUrl: #1 param must be string");
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 2), "downLoadUrl: #2 param must be string");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 3), "downLoadUrl: #3 param must be function");
        string url = LuaArgument.Text(L, 1), path = LuaArgument.Text(L, 2);
        return Send(L, 3, () => WebRequest.Get(url), request =>
        {
            if (request.HasFailed)
                Log.Info($"{url}  download error:{request.IsDone}  {request.Error}");
            string error = request.HasFailed ? request.Error : SaveDownload(path, request.Bytes);
            return [error.Length == 0, url, path, Outcome(request, error)];
        });
    }

    /// <summary>Sends bytes as a file in a form; the function gets success, address, the caller's tag, and the answer's text or an error text.</summary>
    public static int upLoadFile(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "upLoadFile: #1 param must be string");
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 2), "upLoadFile: #2 param must be string");
        byte[]? data = ByteArrayAt(L, 3);
        LuaArgument.Check(data is not null, "upLoadFile: #3 param must be ByteArray");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 4), "upLoadFile: #4 param must be function");
        string url = LuaArgument.Text(L, 1), tag = LuaArgument.Text(L, 2);
        WebForm form = new WebForm().AddText("Name", "uploadfile").AddFile("post", data);
        return Send(L, 4, () => WebRequest.Post(url, form), request => [!request.HasFailed, url, tag, request.HasFailed ? request.Error : request.Text]);
    }

    /// <summary>Sends a body with headers; the function gets success, address, the caller's tag, and the answer's bytes or an error text.</summary>
    public static int httpPost(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1) && LuaNativeApi.lua_isstring(L, 2), "HttpPost:#1 #2 must be a string");
        byte[]? body = LuaNativeApi.lua_isstring(L, 3) ? LuaNativeApi.ToBytes(L, 3) : ByteArrayAt(L, 3);
        LuaArgument.Check(body is not null, "HttpPost: #3 param must be ByteArray");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 4), "httpPost: #4 param must be function");
        string url = LuaArgument.Text(L, 1);
        Dictionary<string, string> headers = [];
        if (LuaNativeApi.IsTable(L, 5))
            ReadFields(L, 5, (name, value) => headers[name] = LuaNativeApi.ToString(L, value) ?? "");
        return Send(L, 4, () => WebRequest.Post(url, body, headers), DeliverAnswer(url, LuaArgument.Text(L, 2)));
    }

    /// <summary>Sends a table of texts and byte arrays as a form; the function gets the same as that of <see cref="httpPost"/>.</summary>
    public static int httpPostForm(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1) && LuaNativeApi.lua_isstring(L, 2), "HttpPost:#1 #2 must be a string");
        LuaArgument.Check(LuaNativeApi.IsTable(L, 3), "HttpPostForm: #3 param must be table");
        WebForm form = new();
        ReadFields(L, 3, (name, value) =>
        {
            bool isObject = LuaNativeApi.lua_type(L, value) == LuaTypes.Userdata;
            LuaArgument.Check(isObject || LuaNativeApi.lua_isstring(L, value), "HttpPost: #3 param's item must be ByteArray or string");
            if (isObject && ByteArrayAt(L, value) is { } bytes)
                form.AddFile(name, bytes);
            else
                form.AddText(name, isObject ? "" : LuaArgument.Text(L, value));
        });
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 4), "httpPost: #4 param must be function");
        string url = LuaArgument.Text(L, 1);
        return Send(L, 4, () => WebRequest.Post(url, form), DeliverAnswer(url, LuaArgument.Text(L, 2)));
    }

    /// <summary>Asks for the player's characters; the function gets success, and the answer's bytes or an error text.</summary>
    public static int RoleListPost(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "HttpPost:#1 must be a string");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 2), "httpPost: #2 param must be function");
        string url = LuaArgument.Text(L, 1);
        return Send(L, 2, () => WebRequest.Get(url), request => [!request.HasFailed, Outcome(request, request.Error)]);
    }

    /// <summary>Starts a request and calls a script function once, when it is over.</summary>
    /// <param name="L">The script's state; gets whether the request has started.</param>
    /// <param name="function">The stack index of the script function.</param>
    /// <param name="start">Makes the request.</param>
    /// <param name="deliver">Takes the finished request and gives the function's arguments.</param>
    private static int Send(nint L, int function, Func<WebRequest> start, Func<WebRequest, ScriptValue[]> deliver)
    {
        WebRequest? request = null;
        try
        {
            request = start();
            ClientHost.Instance.StartRoutine(Wait(request, LuaFunctionRef.FromArgument(L, function)!));
        }
        catch (ArgumentException error)
        {
            Log.Warning(error.Message);
        }
        return Give(L, request is not null);

        IEnumerator Wait(WebRequest request, LuaFunctionRef callback)
        {
            yield return request;
            callback.CallOnce(deliver(request));
        }
    }

    private static Func<WebRequest, ScriptValue[]> DeliverAnswer(string url, string tag) => request =>
    {
        if (request.HasFailed)
            Log.Info($"{url}  httpPost error:{request.IsDone}  {request.Error}");
        return [!request.HasFailed, url, tag, Outcome(request, request.Error)];
    };

    /// <summary>The answer's bytes, or the error when there is one.</summary>
    private static ScriptValue Outcome(WebRequest request, string error)
        => error.Length > 0 ? error : ScriptValue.Of(new ByteArray(request.Bytes));

    /// <returns>What went wrong, or empty.</returns>
    private static string SaveDownload(string path, byte[] content)
    {
        try
        {
            SafeFile.Write(path, content);
            return "";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Info($"download exception:{error}");
            return error.Message;
        }
    }

    private static byte[]? ByteArrayAt(nint L, int index)
        => LuaNativeApi.lua_type(L, index) == LuaTypes.Userdata ? (LuaObjectTranslator.GetObject(L, index) as ByteArray)?.Bytes : null;

    /// <summary>Visits a table's entries; the action gets the name and the stack index of the value.</summary>
    private static void ReadFields(nint L, int table, Action<string, int> visit)
    {
        LuaNativeApi.lua_pushnil(L);
        while (LuaNativeApi.lua_next(L, table))
        {
            LuaNativeApi.lua_pushvalue(L, -2); // reading a number as a text would change the key and lose the place
            string name = LuaNativeApi.ToString(L, -1) ?? throw new LuaException("the table's keys must be strings");
            LuaNativeApi.Pop(L, 1);
            visit(name, LuaNativeApi.lua_gettop(L));
            LuaNativeApi.Pop(L, 1);
        }
    }
}
