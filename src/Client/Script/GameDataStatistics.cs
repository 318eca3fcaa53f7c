using System.Text;

namespace Client.Script;

/// <summary>Counts game-data commands and the time that handling them takes.</summary>
internal sealed class GameDataStatistics : WorldSystem<GameDataStatistics>
{
    private readonly OrderedDictionary<ushort, (int Count, TimeSpan Time)> _commands = [];

    private bool _isOn;

    /// <summary>Begins anew to count, or writes the figures to a file.</summary>
    public void Switch(bool on, string path)
    {
        _isOn = on;
        if (on)
            _commands.Clear();
        else
            Write(path);
    }

    public void Add(ushort command, TimeSpan time)
    {
        if (!_isOn)
            return;
        (int count, TimeSpan total) = _commands.TryGetValue(command, out var known) ? known : default;
        _commands[command] = (count + 1, total + time);
    }

    /// <summary>Writes a line for each command: its number, how often it came, and its milliseconds on average.</summary>
    private void Write(string path)
    {
        StringBuilder text = new();
        foreach ((ushort command, (int count, TimeSpan time)) in _commands)
            text.Append($"{command},{count},{time.TotalMilliseconds / count}\n");
        Log.Info($"======= Protocol Statistic Start=======\n{text}======= Protocol Statistic End=======");
        File.WriteAllText(path, text.ToString());
    }
}
