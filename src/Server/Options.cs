using Client.Net.Protocols;

namespace GameServer;

/// <param name="Port">Where players connect.</param>
/// <param name="WebPort">Where files are fetched.</param>
/// <param name="WebFolder">The files; none: there is no web server.</param>
/// <param name="Data">The folder of what the server keeps.</param>
/// <param name="Delay">Milliseconds by which the news of what players do comes late.</param>
/// <param name="Loss">How much of the news of who goes where gets lost, in hundredths.</param>
/// <param name="IsPublic">Whether players of other machines may come.</param>
/// <param name="EndsWithInput">Whether it ends with its standard input, and by no signal.</param>
internal sealed record Options(int Port, int WebPort, string? WebFolder, string Data, int Delay, int Loss, bool IsPublic, bool EndsWithInput)
{
    public const string Help = """
        gameserver: lets players meet on the island
          --port N         the port for players (7300); 0: the one that this folder's server had last, else any free one
          --web FOLDER     also serves a folder's files over HTTP
          --web-port N     their port (7380); 0: any free one
          --data FOLDER    where names are kept (the user's own data folder)
          --delay MS       lets the news of what players do come late
          --loss PERCENT   loses a part of the news of who goes where
          --public         lets players of other machines in
          --ends-with-input  ends with its standard input, and by no signal: for a game that starts it
        """;

    /// <exception cref="FormatException">An option is unknown or lacks its value.</exception>
    public static Options Parse(string[] args)
    {
        Options options = new(7300, 7380, null, ServerIdentity.UsualFolder, Delay: 0, Loss: 0, IsPublic: false, EndsWithInput: false);
        Queue<string> left = new(args);
        while (left.TryDequeue(out string? name))
        {
            options = name switch
            {
                "--port" => options with { Port = Number(name) },
                "--web-port" => options with { WebPort = Number(name) },
                "--web" => options with { WebFolder = Value(name) },
                "--data" => options with { Data = Value(name) },
                "--delay" => options with { Delay = Number(name) },
                "--loss" => options with { Loss = Number(name) },
                "--public" => options with { IsPublic = true },
                "--ends-with-input" => options with { EndsWithInput = true },
                _ => throw new FormatException($"unknown option {name}"),
            };
        }
        return options;

        string Value(string name) => left.TryDequeue(out string? value) ? value : throw new FormatException($"{name} needs a value");
        int Number(string name) => ushort.TryParse(Value(name), out ushort number) ? number : throw new FormatException($"{name} needs a number");
    }
}
