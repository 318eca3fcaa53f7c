/*
 * Checks the ping, version file, task data, list and bug report code against servers that run
 * inside the test process or against bytes written out by hand. The class makes a new world and a
 * temporary folder for a test, and Dispose removes both. PingClient, DirClient, TaskInterface and
 * HttpMultipartUploader are reached through shared instances or static members, so their state
 * outlives a test. For that reason the ping test waits until its session and threads are gone, and
 * the version test clears the reply before it asks.
 */
using System.Net;
using System.Text;
using Client.Core.Threads;
using Client.Net.Buffers;
using Client.Net.Lists;
using Client.Net.Protocols;
using Client.Net.Reports;
using Client.Net.Session;
using Client.Net.Transport;
using Client.Tests.App;
using Client.Tests.Update;
using GameServer;
using HLVEngine;

namespace Client.Tests.Net;

public sealed class SmallClientsTests : IDisposable
{
    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public SmallClientsTests()
    {
        SleepingEntry.Add();
    }

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void PingIsTheTimeToTheServersGreeting()
    {
        using Listener server = new(new(IPAddress.Loopback, 0), Path.Combine(_folder, "accounts.json"), _ => { });
        using ManualResetEventSlim answered = new();
        // Written before the event is set and read after the wait, so the value is there even if
        // the callback runs on another thread. It starts at 0, which the range below rejects.
        uint milliseconds = 0;
        PingClient.Instance.SetCallback((data, _, what) =>
        {
            // Other events pass through the same callback. Only a ping result may reach the cast
            // to PingRecord and release the wait.
            if (what != NetEvent.PingResult)
                return;
            milliseconds = ((PingRecord)data!).RoundTrip;
            answered.Set();
        });
        PingClient.Instance.Connect("127.0.0.1", server.Port);
        answered.Wait();
        Assert.InRange(milliseconds, 5u, 9999u);
        // The session has to be gone before the poller is stopped. Waiting for a thread count of 0
        // keeps workers from running on into the next test.
        Eventually.True(() => PingClient.Instance.Session is null);
        SocketPoller.Stop();
        Eventually.True(() => NetWorkerThread.GetThreadCount() == 0);
    }

    [Theory, InlineData("200 OK", true), InlineData("404 Not Found", false)]
    public void VersionFilesAreTakenOnlyFromAGoodAnswer(string status, bool isTaken)
    {
        using FaultyWebServer web = new() { Content = Encoding.UTF8.GetBytes("<versions/>"), Status = status };
        DirClient client = DirClient.Instance;
        // The instance is shared, so a reply left by an earlier case would otherwise satisfy
        // HasReply.
        client.ClearReply();
        DirClient.RequestVersionFile(web.Url);
        Eventually.True(() =>
        {
            _world.RunFrame(0.01f);
            // Two requests are expected in both cases. After a 404 no reply will come to wait for,
            // so the request count alone ends the wait there.
            return web.Ranges.Count == 2 && (!isTaken || client.HasReply());
        });
        Assert.Equal(isTaken, client.HasReply());
        Assert.Equal((isTaken ? "<versions/>" : "", isTaken ? "<versions/>" : ""), (client.GetDirVersion(), client.GetVersionTxt()));
        Assert.Null(client.GetServerList()); // it comes another way
    }

    [Fact]
    public void TaskDataReachesTheModuleWholeOrNotAtAll()
    {
        TaskInterface.Init();
        // Three parts, each behind a four-byte little-endian length, then a number: length 1 with
        // 07, length 0, length 2 with 08 09, and 5. That makes 19 bytes.
        byte[] data = [1, 0, 0, 0, 7, 0, 0, 0, 0, 2, 0, 0, 0, 8, 9, 5, 0, 0, 0];
        TaskInterface.OnCmd_TaskData(new(new MemoryStream(data)));
        TaskData taken = TaskInterface.Module.Data!;
        Assert.Equal("07||0809|5", $"{string.Join('|', taken.Parts.Select(Convert.ToHexString))}|{taken.InitValue}");
        // 18 bytes cut the last number short. The next line claims a length of FFFFFFFF with one
        // byte behind it. Both must throw, and the data taken before must still be the same object
        // afterwards.
        Assert.Throws<EndOfStreamException>(() => TaskInterface.OnCmd_TaskData(new(new MemoryStream(data, 0, 18))));
        Assert.Throws<EndOfStreamException>(() => TaskInterface.OnCmd_TaskData(new(new MemoryStream([0xFF, 0xFF, 0xFF, 0xFF, 1]))));
        Assert.Same(taken, TaskInterface.Module.Data);

        // Here the length has two bytes: 2, then 3 and 4. The trailing 99 is left out of the
        // notification, and the shortened message below throws without adding one.
        TaskInterface.OnCmd_HostTaskData(new(new MemoryStream([2, 0, 3, 4, 99])));
        Assert.Throws<EndOfStreamException>(() => TaskInterface.OnCmd_HostTaskData(new(new MemoryStream([2, 0, 3]))));
        Assert.Equal([3, 4], Assert.Single(TaskInterface.Module.Notifications));
        // Message number 0x16 in two bytes, a four-byte length of 3, then the data. The length is
        // wider than in the incoming message above.
        Assert.Equal("1600" + "03000000" + "010203", Convert.ToHexString(GameClient.EncodeGameData(new HostTaskDataMessage([1, 2, 3])).Span));
        TaskInterface.Module.NotifyServer([1]); // without a connection nothing happens
    }

    [Fact]
    public void ListsReadBackWhatTheyWrote()
    {
        IntList numbers = [1, -1];
        // Reads as a one-byte count of 2, then 00000001 and FFFFFFFF with the high byte first. The
        // buffer list below has count 1, length 00000002 and the bytes 41 42.
        Assert.Equal("0200000001FFFFFFFF", Convert.ToHexString(new OctetsStream().marshal(numbers).Span));
        OctetsList buffers = [new([0x41, 0x42])];
        OctetsStream stream = new OctetsStream().marshal(buffers);
        Assert.Equal("01000000024142", Convert.ToHexString(stream.Span));
        buffers.unmarshal(stream); // adds to what is there
        Assert.Equal([buffers[0], buffers[0]], buffers);
        ShortList many = [.. Enumerable.Range(0, 100).Select(number => (short)number)];
        ShortList copy = [];
        copy.unmarshal(new OctetsStream().marshal(many));
        Assert.Equal(many, copy);
        // Clearing the clone must not empty the list it was made from.
        copy.Clone().Clear();
        Assert.Equal(many, copy);
    }

    [Fact]
    public void BugReportIsASignedForm()
    {
        using HttpListener server = FreePort.Listen(out string url);
        // Both are filled before the response is closed, so they are ready once the upload has its
        // answer.
        string body = "", type = "";
        Task answer = Task.Run(() =>
        {
            HttpListenerContext request = server.GetContext();
            type = request.Request.ContentType!;
            body = new StreamReader(request.Request.InputStream).ReadToEnd();
            request.Response.Close();
        });
        string file = Path.Combine(_folder, "log");
        File.WriteAllText(file, "the log");
        HttpMultipartUploader.Instance.ReportKey = "key";
        Assert.True(HttpMultipartUploader.Instance.UploadBugReport("isle", url, file, "说明"));
        // The body marks its parts with two hyphens and the boundary from the header, which is why
        // the check below drops the first two characters.
        string line = "--" + type["multipart/form-data; boundary=".Length..];
        const string Field = "\r\nContent-Disposition: form-data; name=";
        Assert.Matches("^----------[0-9a-f]{32}$", line[2..]);
        // The time and the hash are checked by form only, the other fields by value and order. The
        // file goes out as bugs.pck whatever its name on disk.
        Assert.Matches(
            $"""
            ^{line}{Field}"game"\r\n\r\nisle\r\n{line}{Field}"ts"\r\n\r\n\d+\r\n{line}{Field}"hash"\r\n\r\n[0-9a-f]{"{32}"}\r\n{line}{Field}"desc"\r\n\r\n说明\r\n{line}{Field}"file"; filename="bugs.pck"\r\nContent-Type: application/octet-stream\r\n\r\nthe log\r\n{line}--\r\n$
            """,
            body);
        // A missing file and a folder in place of a file both give false, not an exception.
        Assert.False(HttpMultipartUploader.Instance.UploadBugReport("isle", url, file + "?", ""));
        Assert.False(HttpMultipartUploader.Instance.UploadBugReport("isle", url, _folder, ""));
    }

    /// <summary>
    /// The body never ends and has no length, so Post must return without reading it to the end, or
    /// this test would hang.
    /// </summary>
    [Fact]
    public void ReportHasArrivedHoweverMuchTheServerAnswers()
    {
        using FaultyWebServer server = new() { Content = new byte[1 << 16], SendsLength = false, IsEndless = true };
        using HttpResponseMessage answer = MultipartFormPost.Post(server.Url, "test", [("game", "isle")]);
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
    }
}
