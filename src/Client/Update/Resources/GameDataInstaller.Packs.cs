using System.Collections;
using Client.Core.Threads;
using Client.Update.Downloads;
using Client.Update.Packs;
using Client.Update.Panels;
using Client.Update.Program;
using HLVEngine.Patcher;

namespace Client.Update.Resources;

/// <remarks>Expansion packs, which come while the game runs.</remarks>
public sealed partial class GameDataInstaller
{
    /// <summary>Frames after the worker's end in which its last calls arrive.</summary>
    private const int QuietFrames = 2;

    /// <summary>Installs downloaded packs, and opens the game's packages again so that their files are seen.</summary>
    /// <param name="packId">The pack; empty for all.</param>
    public IEnumerator InstallPacks(string packId)
    {
        do
        {
            yield return null;
        }
        while (!StartInstallPacks(packId)); // an update that was put off takes a moment to end
        for (int quiet = QuietFrames; quiet > 0;)
        {
            if (!IsRunning())
                quiet--;
            yield return null;
        }
        GamePackages.Open();
    }

    /// <summary>Has the patcher install downloaded packs.</summary>
    /// <param name="packId">The pack; empty for all.</param>
    /// <returns>False when it is still busy.</returns>
    public bool StartInstallPacks(string packId) => StartWorker(() => InstallDownloadedPacks(packId));

    private void InstallDownloadedPacks(string packId)
    {
        ExpansionPackManager manager = ExpansionPackManager.Instance;
        var packs = manager.PackInfoList
            .Where(pack => (packId.Length == 0 || pack.id == packId) && manager.GetPackStateType(pack.id) == PackStateType.Downloaded)
            .Select(pack => (Info: pack, File: new FileInfo(manager.MakePackFilePath(pack.id))))
            .ToList();
        double sum = Math.Max(1, packs.Sum(pack => SizeOf(pack.File)));
        long done = 0;
        foreach ((ExpansionPackInfo pack, FileInfo file) in packs)
        {
            long next = done + SizeOf(file);
            PatcherResult result = Downloader.ComputeMd5(file.FullName, out _) == pack.md5 // it may have lain there for days
                ? _patcher.Patcher_localupdate(file.FullName, pack.id, done / sum, next / sum)
                : PatcherResult.Failed;
            done = next;
            if (result == PatcherResult.OK || manager.HasOtherInstalled(pack.id))
            {
                manager.OnInstallSucceeded(pack.id);
                continue;
            }
            if (result != PatcherResult.Restart)
            {
                string text = UpdateFlow.Instance.GetText("expansion pack {0} installation failed").Replace("{0}", pack.name, StringComparison.Ordinal);
                MainThreadTask.RunUntilFinish(UpdateMessageBox.Pop(text, MsgBoxType.OK));
            }
            manager.OnInstallFailed(pack.id);
            if (result == PatcherResult.Restart)
            {
                _result = (int)result;
                return;
            }
        }

        static long SizeOf(FileInfo file) => file.Exists ? file.Length : 0;
    }
}
