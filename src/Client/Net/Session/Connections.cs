namespace Client.Net.Session;

/// <summary>The clients of all servers that the game talks to. Their connections end with the world.</summary>
internal sealed class Connections : WorldSystem
{
    public Connections() => Ping.SetCallback(Game.IOCallBack);

    public VXGameSession Game { get; } = new();

    public PingClient Ping { get; } = new();

    public DirClient Directory { get; } = new();

    public override void ShutDown()
    {
        Ping.CloseAll();
        Directory.CloseAll();
        Game.Close();
    }
}
