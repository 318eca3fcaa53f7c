using Packer.Characters;
using Packer.Effects;
using Packer.Interface;
using Packer.Island;

namespace Packer;

/// <summary>All art that is made by code.</summary>
public static class MadeContent
{
    /// <summary>Makes the art unless this very program has made it before, with the same engine.</summary>
    public static void Refresh(string folder)
    {
        string stampFile = Path.Join(folder, "stamp");
        string stamp = $"{typeof(MadeContent).Module.ModuleVersionId} {typeof(Engine.Scene.GameObject).Module.ModuleVersionId}";
        MadeFolder made = new(folder);
        if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp)
        {
            TitleMovie.AddTo(made); // what it needs may have been installed since
            return;
        }
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Parallel.Invoke(
            () => Isle.AddTo(made),
            () => Shower.AddTo(made),
            () => Garden.AddTo(made),
            () => Beach.AddTo(made),
            () => People.AddTo(made),
            () => EffectArt.AddTo(made),
            () => SkillStage.AddTo(made),
            () => StageScenery.AddTo(made),
            () => IslandSounds.AddTo(made),
            () => InterfaceArt.AddTo(made),
            () => EmojiArt.AddTo(made),
            () => ShellFont.AddTo(made),
            () => Screens.AddTo(made),
            () => TitleMovie.AddTo(made));
        File.WriteAllText(stampFile, stamp);
    }
}
