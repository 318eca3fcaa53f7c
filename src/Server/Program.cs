using System.Net;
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
Console.CancelKeyPress += (_, pressed) =>
{
    pressed.Cancel = true;
    end.Set();
};
AppDomain.CurrentDomain.ProcessExit += (_, _) => end.Set();
end.Wait();
return 0;
