namespace Client.Core.Files;

/// <summary>Told the path of every resource file that is read, on the thread that reads it.</summary>
public interface IResRecordTools
{
    void AddFile(string path);
}
