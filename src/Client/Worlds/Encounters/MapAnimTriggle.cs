using Engine.Animation;

namespace Client.Worlds.Encounters;

/// <summary>Plays the animations of some things when the player comes near, once or again after a while.</summary>
public sealed class MapAnimTriggle : ScriptComponent
{
    private const string PlayerName = "HostPlayer";
    private const float UsualInterval = 0.1f;
    private const float Radius = 3f;

    private float _lastTime = -1f; // of the last look for the player, or of the start of the animations
    private Vector3 _origin;
    private bool _isPlaying, _isHidden;
    private float _animationLength = 10000f;

    /// <summary>Seconds between two looks for the player.</summary>
    public float deltTime = UsualInterval;

    /// <summary>Seconds from one start of the animations to the next.</summary>
    public float coolingDeltTime = 10f;

    /// <summary>Plays once and then takes the things away, and itself.</summary>
    public bool isPlayOnce;

    /// <summary>Found by its name when nobody sets it.</summary>
    public Transform? playerTrans;

    public GameObject[]? targetObjects;

    public void SetPlayerTrans(Transform? player) => playerTrans = player;

    public override void OnStart()
    {
        _lastTime = Clock.Time;
        if (deltTime <= 0f)
            deltTime = UsualInterval;
        _origin = Transform.Position;
    }

    public override void OnFrame()
    {
        if (targetObjects is not { Length: > 0 })
            return;
        float elapsed = Clock.Time - _lastTime;
        if (_isPlaying && (isPlayOnce || elapsed < coolingDeltTime))
        {
            if (elapsed >= _animationLength)
                End();
            return;
        }
        if (_isPlaying)
            _isPlaying = false;
        else if (elapsed < deltTime)
            return;
        else if (IsPlayerNear())
            Play();
        _lastTime = Clock.Time;
    }

    private bool IsPlayerNear()
    {
        if (!playerTrans.Exists())
            playerTrans = GameObject.Find(PlayerName)?.Transform;
        return playerTrans is not null && (playerTrans.Position - _origin).Flat().LengthSquared() <= Radius * Radius;
    }

    private void Play()
    {
        _isHidden = false;
        foreach (GameObject target in targetObjects!.Where(target => target.Exists()))
        {
            target.SetActive(true);
            if (target.GetComponent<Animator>() is not { } animator)
                continue;
            animator.Enabled = true;
            animator.Play(0); // begins the state again that it is in
            _animationLength = animator.GetCurrentStateLength();
        }
        _isPlaying = true;
    }

    private void End()
    {
        if (_isHidden && !isPlayOnce)
            return;
        _isHidden = true;
        Array.ForEach(targetObjects!, static target => target.IfExists()?.SetActive(false));
        if (!isPlayOnce)
            return;
        Array.ForEach(targetObjects!, static target => target?.DestroyNow());
        GameObject.Destroy();
    }
}
