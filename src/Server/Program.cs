using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Engine;
using Engine.Assets;
using GameServer;

Options options;
try
{
    options = Options.Parse(args);
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message}\n\n{Options.Help}");
    return 2;
}
using ManualResetEventSlim end = new();
void End(PosixSignalContext signal)
{
    signal.Cancel = true; // this program ends by itself, after all that it has to close
    end.Set();
}
using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End), terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);

IPEndPoint endPoint = new(options.IsPublic ? IPAddress.Any : IPAddress.Loopback, options.Port);
Listener? listener = null;
WebFiles? web = null;
IDisposable? names = null;
HashSet<string> told = [];
do // as long as another server has a port or the names, this one waits to take over
{
    if (listener is null && TryOpen(ReserveNames) && TryOpen(() => listener = new(endPoint, Path.Join(options.Data, "accounts.json"), Console.WriteLine, new(options.Delay, options.Loss))))
        Console.WriteLine($"players connect to port {listener!.Port}");
    if (web is null && options.WebFolder is { } folder)
        TryOpen(() => web = new(options.WebPort, folder));
}
while (!end.Wait(TimeSpan.FromSeconds(1)));
web?.Dispose();
listener?.Dispose();
names?.Dispose();
return 0;

// Two servers that keep names in one folder would overwrite each other's.
void ReserveNames()
{
    if (names is null)
        Guard.TryOnDisk("Names can't be kept", () => names = SafeFile.Reserve(Path.Join(options.Data, "names"), StopWaiting));
    void StopWaiting() => throw new TimeoutException($"another server keeps its names in {options.Data}");
}

bool TryOpen(Action open)
{
    try
    {
        open();
        return true;
    }
    catch (Exception error) when (error is SocketException or HttpListenerException or TimeoutException)
    {
        if (told.Add(error.Message))
            Console.WriteLine(error.Message);
        return false;
    }
}
