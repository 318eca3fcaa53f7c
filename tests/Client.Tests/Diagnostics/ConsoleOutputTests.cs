using System.Net;
using System.Net.Sockets;
using Client.Diagnostics;
using Engine;

namespace Client.Tests.Diagnostics;

public sealed class ConsoleOutputTests
{
    [Theory]
    [InlineData("localhost")]
    [InlineData("localhost:80:80")]
    [InlineData("localhost:http")]
    public void FaultyAddressIsNamed(string address)
        => Assert.Equal("ConsoleOutput: address is invalid: " + address, Assert.Throws<FormatException>(() => ConsoleOutput.Initialize(address)).Message);

    [Fact]
    public async Task LogAndConsoleReachTheServerLineByLine()
    {
        (TextWriter output, TextWriter errors) = (Console.Out, Console.Error);
        using TcpListener server = new(IPAddress.Loopback, 0);
        server.Start();
        int port = ((IPEndPoint)server.LocalEndpoint).Port;
        try
        {
            ConsoleOutput.Initialize("127.0.0.1:1"); // nobody is there: the next one is tried
            ConsoleOutput.Initialize($"127.0.0.1:{port}");
            ConsoleOutput.Initialize("not even an address, but that is over");
            using TcpClient client = await server.AcceptTcpClientAsync();
            using StreamReader reader = new(client.GetStream());
            Log.Info("plain");
            Log.Exception(new InvalidDataException("bad"));
            Console.WriteLine("by {0}", "hand");
            Console.Error.WriteLine("灯");
            List<string?> lines = [];
            for (int i = 0; i < 5; i++)
                lines.Add(await reader.ReadLineAsync());
            Assert.Equal(["[log] plain", "[error] InvalidDataException: bad", "System.IO.InvalidDataException: bad", "by hand", "灯"], lines);

            Parallel.For(0, 200, i => Log.Info(new string((char)('a' + i % 26), 2000)));
            for (int i = 0; i < 200; i++)
                Assert.Single((await reader.ReadLineAsync())!["[log] ".Length..].Distinct());

            client.Close();
            for (int i = 0; i < 100; i++)
                Console.WriteLine("nobody listens, and nothing fails");
        }
        finally
        {
            Log.ReceivedAnyThread -= ConsoleOutput.OnLogMessage;
            Console.SetOut(output);
            Console.SetError(errors);
        }
    }
}
