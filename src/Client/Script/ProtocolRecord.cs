using Client.Settings;

namespace Client.Script;

/// <summary>The file to which scripts write the messages that have come, or from which they read them again.</summary>
internal sealed class ProtocolRecord : WorldSystem<ProtocolRecord>
{
    private FileStream? _file;

    public static string FilePath => ClientHost.Instance.AssetsPath + "/protocol.dat";

    /// <summary>None unless a record is being written.</summary>
    public BinaryWriter? Writer { get; private set; }

    /// <summary>None unless a record is being read.</summary>
    public BinaryReader? Reader { get; private set; }

    /// <summary>Begins a new record.</summary>
    public BinaryWriter Create()
    {
        Close();
        _file = File.Create(FilePath);
        return Writer = new(_file);
    }

    /// <summary>Opens the record for reading.</summary>
    public BinaryReader Open()
    {
        Close();
        _file = File.OpenRead(FilePath);
        return Reader = new(_file);
    }

    public void Flush() => _file?.Flush();

    public void Close()
    {
        _file?.Dispose();
        (_file, Writer, Reader) = (null, null, null);
    }

    public override void ShutDown() => Close();
}
