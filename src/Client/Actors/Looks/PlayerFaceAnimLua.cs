using Client.Lua;

namespace Client.Actors.Looks;

/// <summary>Puts expressions on characters and takes them off.</summary>
public static class PlayerFaceAnimLua
{
    private static readonly PerWorld<Func<string, PlayerFaceData?>?> Load = new();

    /// <summary>How the developers' tools find a face by its name where no scripts run.</summary>
    public static Func<string, PlayerFaceData?>? LoadFace { get => Load.Value; set => Load.Value = value; }

    /// <summary>Asks the scripts to put on a face that they know by name.</summary>
    public static void MakeFace(GameObject? target, string? faceName)
    {
        if (string.IsNullOrEmpty(faceName))
            return;
        if (LuaStateHolder.state is null && LoadFace?.Invoke(faceName) is { } face)
            ApplyFaceData(target, face);
        if (!ScriptFunction.Exists("MakeFace"))
            return;
        using ScriptAnswer answer = ScriptFunction.Ask("MakeFace", target, faceName);
        if (answer.Error is { } error)
            Log.Error("failed to call MakeFace: " + error);
    }

    public static void ApplyFaceData(GameObject? target, PlayerFaceData face)
    {
        if (PlayerMaterialAnimation.AddMatAnimation(target, nameof(PlayerWink)) is { } eyes && face.controlEyes)
            eyes.SetMatIndex(face.eyes, hold: true);
        if (PlayerMaterialAnimation.AddMatAnimation(target, nameof(PlayerSpeak)) is { } mouth && face.controlMouth)
            mouth.SetMatIndex(face.mouth, hold: true);
    }

    /// <summary>Lets the face move again.</summary>
    public static void ResetFace(GameObject? target)
    {
        if (!target.Exists())
            return;
        Release(target.GetComponent<PlayerWink>());
        Release(target.GetComponent<PlayerSpeak>());
    }

    private static void Release(PlayerMaterialAnimation? part) => part?.SetMatIndex(part.GetDefaultMatIndex(), hold: false);
}
