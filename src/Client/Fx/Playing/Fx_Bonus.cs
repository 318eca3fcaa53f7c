using System.Collections;
using Engine.Input;

namespace Client.Fx.Playing;

/// <summary>Shows a burst and then, one after the other, missiles of random colours in several directions, at the press of a key.</summary>
/// <remarks>Each direction is an object with a missile and a glow for every colour below it.</remarks>
[Unread("oriPositions")]
public sealed class Fx_Bonus : ScriptComponent
{
    public KeyCode startKey = KeyCode.T;
    public KeyCode resetKey = KeyCode.R;

    /// <summary>Shows at rest.</summary>
    public GameObject? backGroundFx;

    /// <summary>The burst.</summary>
    public GameObject? fx1;

    /// <summary>Seconds from the burst to the first direction.</summary>
    public float delay = 0.6f;

    /// <summary>Seconds after each of the directions; none after those without a number.</summary>
    public float[] eachDirectionDelay = [0.4f, 0.3f, 0.1f, 0.1f];

    /// <summary>By the numbers of <see cref="BonusDirection"/>.</summary>
    public GameObject?[] directionObjs = [];

    public BonusDirection[] order = Enum.GetValues<BonusDirection>();

    /// <summary>The missile below each direction, by the numbers of <see cref="BonusColor"/>.</summary>
    public string[] mMissileNames = ["white_missile", "blue_missile", "yellow_missile", "green_missile", "purple_missile"];

    /// <summary>The glow below each direction, by the numbers of <see cref="BonusColor"/>.</summary>
    public string[] mColorNames = ["white", "blue", "yellow", "green", "purple"];

    private Vector3[] _positions = [];

    public override void OnStart()
    {
        _positions = Array.ConvertAll(directionObjs, direction => direction.Exists() ? direction.Transform.LocalPosition : Vector3.Zero);
        backGroundFx.IfExists()?.SetActive(true);
    }

    public override void OnFrame()
    {
        if (UserInput.WentDown(startKey))
            StartRoutine(PlayAll());
        if (UserInput.WentDown(resetKey))
            DisableFxAll();
    }

    private IEnumerator PlayAll()
    {
        fx1.IfExists()?.SetActive(true);
        backGroundFx.IfExists()?.SetActive(false);
        yield return Wait.Seconds(delay);
        for (int i = 0; i < order.Length; i++)
        {
            PlaySubFx(order[i], (BonusColor)Random.Shared.Next(Enum.GetValues<BonusColor>().Length));
            if (i < eachDirectionDelay.Length)
                yield return Wait.Seconds(eachDirectionDelay[i]);
        }
    }

    private void PlaySubFx(BonusDirection direction, BonusColor color)
    {
        GameObject? target = directionObjs.ElementAtOrDefault((int)direction);
        target.IfExists()?.SetActive(true);
        if (!TryShowChild(target, mMissileNames.ElementAtOrDefault((int)color), true))
            Log.Warning($"can't find missle {direction}   {color}");
        if (!TryShowChild(target, mColorNames.ElementAtOrDefault((int)color), true))
            Log.Warning($"can't find {direction}   {color}");
    }

    private void DisableFxAll()
    {
        for (int i = 0; i < directionObjs.Length; i++)
        {
            if (directionObjs[i] is not { } direction || !direction.Exists())
                continue;
            foreach (string child in (string[])[.. mMissileNames, .. mColorNames])
                TryShowChild(direction, child, false);
            direction.Transform.LocalPosition = _positions[i];
            direction.SetActive(false);
        }
        backGroundFx.IfExists()?.SetActive(true);
        fx1.IfExists()?.SetActive(false);
    }

    private static bool TryShowChild(GameObject? parent, string? name, bool active)
    {
        GameObject? child = parent.Exists() && name is not null ? parent.Transform.Find(name)?.GameObject : null;
        child.IfExists()?.SetActive(active);
        return child is not null;
    }
}
