using Client.Core.Threads;
using Client.Lua;
using Client.Update.Downloads;
using Engine.Assets;

namespace Client.Update.Packs;

/// <remarks>How packs come here, and how they go.</remarks>
public sealed partial class ExpansionPackManager
{
    /// <summary>Sets the script function that hears of each ended download: (id, success).</summary>
    public void RegDownloadCallBack4Lua(LuaFunctionRef? callback)
    {
        _onDownload?.Release();
        _onDownload = callback;
    }

    /// <returns>False when there is no such pack, or it is on its way or here already.</returns>
    public bool StartDownload(string id) => FindPackInfo(id, out ExpansionPackInfo pack) && _downloads.StartTask(pack.md5);

    /// <summary>Interrupts a download; the next start goes on from there.</summary>
    /// <returns>False when there is none.</returns>
    public bool StopDownload(string id) => FindPackInfo(id, out ExpansionPackInfo pack) && _downloads.StopTask(pack.md5);

    /// <returns>False when there is no such pack.</returns>
    public bool GetDownloadingInfo(string id, out DownloadTaskInfo info)
    {
        info = default;
        return FindPackInfo(id, out ExpansionPackInfo pack) && _downloads.GetTaskInfo(pack.md5, out info);
    }

    /// <summary>Deletes the files of packs that are installed or no longer listed.</summary>
    public void CleanDownloadedDir()
    {
        lock (_lock) // a pack that arrives now has its record before anybody judges its file
            DeleteFiles(id => GetPackStateType(id) is PackStateType.Installed or PackStateType.NotListed);
    }

    /// <summary>Deletes all packs' files and forgets which packs were here. What they have installed stays.</summary>
    /// <returns>Whether that is remembered in the next run.</returns>
    public bool CleanUp()
    {
        lock (_lock)
            DeleteFiles(static _ => true);
        return Forget(static _ => true);
    }

    /// <summary>Forgets which packs were installed, after the resources have been replaced.</summary>
    /// <returns>Whether that is remembered in the next run.</returns>
    public bool ClearInstalledExpansionPack() => Forget(static state => state == PackRecordState.Installed);

    private void OnTaskFinished(object? sender, TaskFinishedEventArgs end)
    {
        DownloadTaskInfo task = end.Info;
        if (PackInfoList.FirstOrDefault(pack => pack.md5 == task.md5).id is not { } id)
            return;
        bool success = task.status == DownloadState.Completed && Keep(task, id);
        MainThreadTask.RunAsync(() =>
        {
            PackDownloaded?.Invoke(this, new(id, success));
            _onDownload?.Call(id, success);
        });
    }

    /// <summary>Gives a downloaded file its place and its record.</summary>
    private bool Keep(DownloadTaskInfo task, string id)
    {
        bool isKept = Guard.TryOnDisk($"the expansion pack {id} can't be kept", () =>
        {
            Directory.CreateDirectory(GetDownloadedDir());
            using IDisposable turn = SafeFile.Reserve(task.localPath, static () => { });
            SafeFile.WhenFree(() =>
            {
                lock (_lock) // anew for each attempt: the main thread needs it too
                {
                    if (File.Exists(task.localPath)) // else another game has given it its place
                        File.Move(task.localPath, MakePackFilePath(id), overwrite: true);
                    _records[id] = PackRecordState.Downloaded;
                }
            });
        });
        if (isKept)
            SaveRecord();
        else
            _downloads.ResetTask(task.md5);
        return isKept;
    }

    private void DeleteFiles(Predicate<string> isDoomed)
    {
        string folder = GetDownloadedDir();
        if (Directory.Exists(folder))
            Guard.TryOnDisk($"files of expansion packs stay in {folder}", () => Array.ForEach(
                Array.FindAll(Directory.GetFiles(folder), file => isDoomed(Path.GetFileName(file))), File.Delete));
    }

    /// <summary>Drops records; their packs can be downloaded again.</summary>
    private bool Forget(Predicate<PackRecordState> isDoomed)
    {
        List<ExpansionPackInfo> forgotten;
        lock (_lock)
        {
            string[] ids = [.. _records.Where(record => isDoomed(record.Value)).Select(record => record.Key)];
            if (ids.Length == 0)
                return true;
            forgotten = [.. _packs.Where(pack => ids.Contains(pack.id))];
            foreach (string id in ids)
                _records.Remove(id);
        }
        foreach (ExpansionPackInfo pack in forgotten)
            _downloads.ResetTask(pack.md5);
        return SaveRecord();
    }

    private bool SaveRecord() => _file.Save(() =>
    {
        lock (_lock)
            return [.. _records];
    });
}
