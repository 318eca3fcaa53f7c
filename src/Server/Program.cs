using System.Net;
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
IPEndPoint endPoint = new(options.IsPublic ? IPAddress.Any : IPAddress.Loopback, options.Port);
using Listener listener = new(endPoint, Path.Join(options.Data, "accounts.json"), Console.WriteLine, new(options.Delay, options.Loss));
using WebFiles? web = options.WebFolder is { } folder ? new(options.WebPort, folder) : null;
Console.WriteLine($"players connect to port {listener.Port}");

using ManualResetEventSlim end = new();
void End(PosixSignalContext signal)
{
    signal.Cancel = true; // this program ends by itself, after all that it has to close
    end.Set();
}
using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End), terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
end.Wait();
return 0;
