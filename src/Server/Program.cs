using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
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
HashSet<string> told = [];
do // as long as another server has a port, that one serves all, and this one waits to take over
{
    if (listener is null && TryOpen(() => listener = new(endPoint, Path.Join(options.Data, "accounts.json"), Console.WriteLine, new(options.Delay, options.Loss))))
        Console.WriteLine($"players connect to port {listener!.Port}");
    if (web is null && options.WebFolder is { } folder)
        TryOpen(() => web = new(options.WebPort, folder));
}
while (!end.Wait(TimeSpan.FromSeconds(1)));
web?.Dispose();
listener?.Dispose();
return 0;

bool TryOpen(Action open)
{
    try
    {
        open();
        return true;
    }
    catch (Exception error) when (error is SocketException or HttpListenerException)
    {
        if (told.Add(error.Message))
            Console.WriteLine(error.Message);
        return false;
    }
}
