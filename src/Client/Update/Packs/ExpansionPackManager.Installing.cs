using System.Collections;
using Client.Core.Threads;
using Client.Lua;
using Client.Settings;
using Client.Update.Downloads;
using Client.Update.Resources;

namespace Client.Update.Packs;

/// <remarks>How a downloaded pack becomes part of the game.</remarks>
public sealed partial class ExpansionPackManager
{
    /// <summary>Sets the script function that hears of each ended installation: (id, success).</summary>
    public void RegInstallCallBack4Lua(LuaFunctionRef? callback)
    {
        _onInstall?.Release();
        _onInstall = callback;
    }

    /// <summary>The pack that is being installed; empty when none is.</summary>
    public string GetInstallingPackid()
    {
        lock (_lock)
            return _installingId;
    }

    /// <summary>Installs a downloaded pack, one at a time; the script function hears of the end.</summary>
    /// <returns>False when it isn't downloaded, is installed already, or another one is being installed.</returns>
    public bool StartInstallPackInGame(string id)
    {
        if (ClientHost.Instance.SepFile)
        {
            Log.Error("Cannot install expansion pack while SepFile option is on");
            return false;
        }
        lock (_lock)
        {
            if (_isInstalling || _installingId.Length > 0 || GetPackStateType(id) != PackStateType.Downloaded)
                return false;
            (_isInstalling, _installingId) = (true, id);
        }
        MainThreadTask.RunAsync(Install(id));
        return true;
    }

    /// <summary>Whether another game on the same folder has installed a pack while this one was at it.</summary>
    internal bool HasOtherInstalled(string id) => _file.IsInstalled(id);

    /// <summary>For whoever installs packs.</summary>
    public void OnInstallSucceeded(string packId)
    {
        EndInstallation(packId, success: true);
        if (SaveRecord())
            CleanDownloadedDir();
    }

    /// <inheritdoc cref="OnInstallSucceeded"/>
    public void OnInstallFailed(string packId)
    {
        ForgetIfDamaged(packId);
        EndInstallation(packId, success: false);
    }

    /// <summary>Lets a pack be downloaded again whose file was damaged or lost since it came: it could never be installed.</summary>
    private void ForgetIfDamaged(string id)
    {
        if (GetPackStateType(id) != PackStateType.Downloaded || !FindPackInfo(id, out ExpansionPackInfo pack)
            || Downloader.ComputeMd5(MakePackFilePath(id), out _) == pack.md5)
            return;
        lock (_lock)
            _records.Remove(id);
        _downloads.ResetTask(pack.md5);
        SaveRecord();
    }

    private void EndInstallation(string id, bool success)
    {
        lock (_lock)
        {
            if (_installingId.Length > 0 && _installingId != id)
                Log.Warning($"OnInstallSucceeded get wrong packId: {id}, m_installingPackId: {_installingId}");
            _installingId = "";
            if (success)
                _records[id] = PackRecordState.Installed;
        }
        MainThreadTask.RunAsync(TellScripts(id, success));
    }

    private IEnumerator Install(string id)
    {
        try
        {
            yield return GameDataInstaller.Instance.InstallPacks(id);
        }
        finally
        {
            _isInstalling = false;
            if (GetInstallingPackid().Length > 0) // nothing has been heard of it: the patcher was busy or has given up
                OnInstallFailed(id);
        }
    }

    /// <summary>Scripts hear of a pack when they can use what is in it, not while the game's packages are still being opened.</summary>
    private IEnumerator TellScripts(string id, bool success)
    {
        while (_isInstalling)
            yield return null;
        _onInstall?.Call(id, success);
    }
}
