using Client.Core.Threads;
using Client.Lua;
using Client.Settings;
using Client.Update.Resources;
using Engine;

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
            if (_installingId.Length > 0 || GetPackStateType(id) != PackStateType.Downloaded)
                return false;
            _installingId = id;
        }
        MainThreadTask.RunAsync(GameDataInstaller.Instance.InstallPacks(id));
        return true;
    }

    /// <summary>For whoever installs packs.</summary>
    public void OnInstallSucceeded(string packId)
    {
        EndInstallation(packId, success: true);
        if (SaveRecord())
            CleanDownloadedDir();
    }

    /// <inheritdoc cref="OnInstallSucceeded"/>
    public void OnInstallFailed(string packId) => EndInstallation(packId, success: false);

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
        MainThreadTask.RunAsync(() => _onInstall?.Call(id, success));
    }
}
