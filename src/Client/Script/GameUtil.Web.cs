using System.Collections;
using Client.Core;
using Client.Lua;
using Client.Settings;
using Engine.Assets;
using Engine.Web;

namespace Client.Script;

/// <summary>Requests to web servers. Each function returns whether the request has started; its outcome reaches a script function later.</summary>
public static partial class GameUtil
{
    /// <summary>Loads a page into a file; the function gets success, address, path, and the bytes or an error text.</summary>
    [ScriptFunction]
    public static bool downLoadUrl(
        [ArgumentError("downLoadUrl: #1 param must be string")] string url,
        [ArgumentError("downLoadUrl: #2 param must be string")] string path,
        [ArgumentError("downLoadUrl: #3 param must be function")] LuaFunctionRef loaded)
    {
        string error = "";
        return Send(loaded, () => WebRequest.Get(url), request => [error.Length == 0, url, path, Outcome(request, error)], request => Task.Run(() =>
        {
            if (request.HasFailed)
                Log.Info($"{url}  download error:{request.IsDone}  {request.Error}");
            error = request.HasFailed ? request.Error : SaveDownload(path, request.Bytes);
        }));
    }

    /// <summary>Sends bytes as a file in a form; the function gets success, address, the caller's tag, and the answer's text or an error text.</summary>
    [ScriptFunction]
    public static bool upLoadFile(
        [ArgumentError("upLoadFile: #1 param must be string")] string url,
        [ArgumentError("upLoadFile: #2 param must be string")] string tag,
        [ArgumentError("upLoadFile: #3 param must be ByteArray")] ByteArray data,
        [ArgumentError("upLoadFile: #4 param must be function")] LuaFunctionRef sent)
    {
        WebForm form = new WebForm().AddText("Name", "uploadfile").AddFile("post", data.Bytes);
        return Send(sent, () => WebRequest.Post(url, form), request => [!request.HasFailed, url, tag, request.HasFailed ? request.Error : request.Text]);
    }

    /// <summary>Sends a body with headers; the function gets success, address, the caller's tag, and the answer's bytes or an error text.</summary>
    [ScriptFunction(IsLenient = true)]
    public static bool httpPost(
        [ArgumentError("HttpPost:#1 #2 must be a string")] string url,
        [ArgumentError("HttpPost:#1 #2 must be a string")] string tag,
        [ArgumentError("HttpPost: #3 param must be ByteArray")] byte[] body,
        [ArgumentError("httpPost: #4 param must be function")] LuaFunctionRef answered,
        LuaTable headers = default)
    {
        Dictionary<string, string> lines = [];
        headers.ForEachField((name, L) => lines[name] = LuaNativeApi.ToString(L, -1) ?? "");
        return Send(answered, () => WebRequest.Post(url, body, lines), DeliverAnswer(url, tag));
    }

    /// <summary>Sends a table of texts and byte arrays as a form; the function gets the same as that of <see cref="httpPost"/>.</summary>
    [ScriptFunction]
    public static bool httpPostForm(
        nint L,
        [ArgumentError("HttpPost:#1 #2 must be a string")] string url,
        [ArgumentError("HttpPost:#1 #2 must be a string")] string tag,
        [ArgumentError("HttpPostForm: #3 param must be table")] LuaTable fields)
    {
        WebForm form = new();
        fields.ForEachField((name, L) =>
        {
            bool isObject = LuaNativeApi.lua_type(L, -1) == LuaTypes.Userdata;
            LuaArgument.Check(isObject || LuaNativeApi.lua_isstring(L, -1), "HttpPost: #3 param's item must be ByteArray or string");
            if (isObject && LuaArgument.Bytes(L, -1) is { } bytes)
                form.AddFile(name, bytes);
            else
                form.AddText(name, isObject ? "" : LuaNativeApi.ToString(L, -1)!);
        });
        LuaFunctionRef answered = LuaFunctionRef.FromArgument(L, 4) ?? throw LuaArgument.Wrong("httpPost: #4 param must be function");
        return Send(answered, () => WebRequest.Post(url, form), DeliverAnswer(url, tag));
    }

    /// <summary>Asks for the player's characters; the function gets success, and the answer's bytes or an error text.</summary>
    [ScriptFunction]
    public static bool RoleListPost(
        [ArgumentError("HttpPost:#1 must be a string")] string url, [ArgumentError("httpPost: #2 param must be function")] LuaFunctionRef answered)
        => Send(answered, () => WebRequest.Get(url), request => [!request.HasFailed, Outcome(request, request.Error)]);

    /// <summary>Starts a request and calls a script function once, when it is over.</summary>
    /// <param name="function">The script function.</param>
    /// <param name="start">Makes the request.</param>
    /// <param name="deliver">Takes the finished request and gives the function's arguments.</param>
    /// <param name="finish">Work that other threads do before that, such as writing a large file; none: nothing.</param>
    /// <returns>Whether the request has started.</returns>
    private static bool Send(
        LuaFunctionRef function, Func<WebRequest> start, Func<WebRequest, ScriptValue[]> deliver, Func<WebRequest, Task>? finish = null)
    {
        try
        {
            ClientHost.Instance.StartRoutine(Wait(start()));
            return true;
        }
        catch (ArgumentException error)
        {
            function.Release();
            Log.Warning(error.Message);
            return false;
        }

        IEnumerator Wait(WebRequest request)
        {
            using (request) // its transfer ends with the world
            {
                yield return request;
                Task? work = finish?.Invoke(request);
                while (work is { IsCompleted: false })
                    yield return null;
                function.CallOnce(deliver(request));
            }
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
}
