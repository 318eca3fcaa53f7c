using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Actors.Looks;

/// <summary>Moves a part of a face by showing one picture of its sheet after the other.</summary>
/// <remarks>A fixed picture or a picture for some time may stand in for the movement.</remarks>
[ForScripts]
public abstract class PlayerMaterialAnimation : ScriptComponent
{
    private static readonly int Tile = Shader.PropertyToId("_Tile");

    /// <summary>The pictures of the movement, in order.</summary>
    public List<float> m_animationIndex = [];

    /// <summary>Seconds that each of the pictures shows.</summary>
    public List<float> m_animationDuration = [];

    /// <summary>What happens in turn: 2 is the movement twice, -4 a rest. Each lasts as many units as it says.</summary>
    public List<int> m_animationTimes = [];

    /// <summary>Seconds of a unit.</summary>
    public float m_animationRate;

    public Renderer? m_renderer;

    /// <summary>Seconds until the part stands still; below 0: never.</summary>
    public float duration;

    private readonly List<(float Picture, float From, float To)> _specials = [];
    private Material? _material;
    private float _pictureTime, _stepTime, _startTime;
    private int _picture, _step, _repeats;
    private bool _isPlaying, _isHeld;

    /// <summary>The part of a face of one of the two kinds; added where the model has a renderer for it.</summary>
    /// <param name="kindName">"PlayerWink" or "PlayerSpeak".</param>
    public static PlayerMaterialAnimation? AddMatAnimation(GameObject? target, string kindName)
    {
        Type? kind = kindName switch { nameof(PlayerWink) => typeof(PlayerWink), nameof(PlayerSpeak) => typeof(PlayerSpeak), _ => null };
        if (!target.Exists() || kind is null)
            return null;
        var part = (PlayerMaterialAnimation?)target.GetComponent(kind);
        if (part is null)
        {
            part = (PlayerMaterialAnimation)target.AddComponent(kind);
            if (FindRender(target, part.GetRenderKeyword()) is null)
            {
                part.Destroy();
                return null;
            }
        }
        part.Init();
        return part;
    }

    /// <summary>The first renderer of a model, hidden ones too, whose name contains a word.</summary>
    public static Renderer? FindRender(GameObject? target, string keyword)
        => target.Exists()
            ? Array.Find(target.GetComponentsInChildren<Renderer>(includeInactive: true), renderer => renderer.Name.Contains(keyword, StringComparison.Ordinal))
            : null;

    /// <summary>What the name of the renderer contains.</summary>
    public abstract string GetRenderKeyword();

    /// <summary>Fills in the usual movement.</summary>
    public abstract void InitData();

    /// <summary>The picture of a face at rest.</summary>
    public virtual float GetDefaultMatIndex() => 0f;

    public override void OnCreate() => Init();

    public override void OnEnable() => (_isPlaying, _startTime) = (true, Clock.Time);

    /// <summary>Finds the renderer and starts the movement from its beginning.</summary>
    public void Init()
    {
        m_renderer = FindRender(GameObject, GetRenderKeyword());
        _material = m_renderer?.Material;
        _pictureTime = _stepTime = 0f;
        _picture = _step = _repeats = 0;
        if (m_animationIndex is null or [])
            InitData();
    }

    public void UseDefaultData() => InitData();

    /// <summary>Moves from now on, without an end.</summary>
    public virtual void Play()
    {
        _isHeld = false;
        _isPlaying = true;
        duration = -1f;
        _startTime = Clock.Time;
    }

    public virtual void Stop()
    {
        _isPlaying = false;
        ClearSpecialIndex();
    }

    /// <summary>Shows a picture for some time instead of the movement; of several the one added first.</summary>
    /// <param name="picture">Its place in the sheet.</param>
    /// <param name="from">Seconds after the last start.</param>
    /// <param name="length">In seconds.</param>
    public void AddSpecialIndex(float picture, float from, float length) => _specials.Add((picture, from, from + length));

    public void ClearSpecialIndex()
    {
        _specials.Clear();
        SetMatIndex(0f, hold: false);
    }

    /// <summary>Shows a picture at once, and keeps it while it is held.</summary>
    public void SetMatIndex(float picture, bool hold)
    {
        _isHeld = hold;
        Show(picture);
    }

    public override void OnFrame()
    {
        if (_isHeld || !_material.Exists() || !IsComplete())
            return;
        float elapsed = Clock.Time - _startTime;
        bool isSpecial = ShowSpecial(elapsed);
        if (duration >= 0f && elapsed > duration)
        {
            _isPlaying = false;
            if (!isSpecial)
                Show(0f);
        }
        else if (_isPlaying && !isSpecial)
            Move(Clock.FrameTime);
    }

    /// <remarks>Scripts set the lists one after the other; until they fit nothing moves.</remarks>
    private bool IsComplete()
        => m_animationIndex is { Count: > 0 } pictures && m_animationDuration?.Count == pictures.Count && m_animationTimes is { Count: > 0 };

    private bool ShowSpecial(float elapsed)
    {
        if (_specials.Count == 0)
            return false;
        foreach ((float picture, float from, float to) in _specials)
        {
            if (from >= elapsed || elapsed >= to)
                continue;
            Show(picture);
            return true;
        }
        Show(0f);
        return false;
    }

    private void Move(float seconds)
    {
        _stepTime += seconds;
        if (_repeats >= 1)
        {
            _pictureTime += seconds;
            if (_picture >= m_animationIndex.Count)
            {
                _picture = 0;
                _repeats--;
            }
            Show(m_animationIndex[_picture]);
            if (_pictureTime >= m_animationDuration[_picture])
            {
                _pictureTime = 0f;
                _picture++;
            }
        }
        if (_step < m_animationTimes.Count && _stepTime < Math.Abs(m_animationTimes[_step]) * m_animationRate)
            return;
        _stepTime = 0f;
        _step = _step + 1 < m_animationTimes.Count ? _step + 1 : 0;
        _repeats = m_animationTimes[_step];
    }

    private void Show(float picture)
    {
        if (_material.Exists() && _material.GetFloat(Tile) != picture)
            _material.SetFloat(Tile, picture);
    }
}
