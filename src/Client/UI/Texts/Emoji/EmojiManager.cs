using Client.Core;

namespace Client.UI.Texts.Emoji;

/// <summary>Knows the emoji of all texts and has them drawn.</summary>
[ForScripts]
public sealed class EmojiManager : ScriptComponent
{
    /// <summary>The atlases to begin with. Only their emoji have names in texts.</summary>
    public List<EmojiSpriteAsset> PreparedAtlas = [];

    private readonly List<EmojiSpriteAsset> _atlases = [];
    private readonly List<string> _tags = []; // as the atlases have them, so that some may come twice
    private readonly Dictionary<string, (EmojiSpriteAsset Atlas, SpriteInfoGroup Group)> _emoji = [];
    private EmojiBuilder? _builder;
    private int _readVersion; // of the atlases, when all texts were read last

    /// <summary>The manager that was made last.</summary>
    public static EmojiManager? Instance => Singleton<EmojiManager>.Current;

    public bool HasInit { get; private set; }

    /// <summary>How many pictures an emoji shows in a second.</summary>
    [Saved]
    public float AnimationSpeed
    {
        get;
        set
        {
            field = value;
            _builder?.SetSpeed(value);
        }
    } = 5f;

    [Saved]
    public EmojiRenderType RenderType
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            if (HasInit)
                SwitchBuilder();
        }
    } = EmojiRenderType.Unit;

    /// <summary>Grows with the atlases that texts can name.</summary>
    [NotForScripts]
    public int AtlasVersion { get; private set; }

    /// <summary>Width and height of every emoji, in units of its text.</summary>
    public static int EmojiSize() => Instance is { _tags: [string first, ..] } manager ? (int)manager._emoji[first].Group.size : 64;

    public static int TotalCountOfEmoji() => Instance?._emoji.Count ?? 0;

    /// <summary>The name of an emoji, counted from 0; an empty text past the end.</summary>
    public static string EmojiKey(int index) => Instance?._tags.ElementAtOrDefault(index) ?? "";

    public override void OnCreate()
    {
        Singleton<EmojiManager>.Current = this;
        HasInit = true;
        EmojiMemoryDisplay.TrackObject(this);
        SwitchBuilder();
        foreach (EmojiSpriteAsset atlas in PreparedAtlas)
            PushRenderAtlas(atlas);
        ReadTags();
        ForceRebuild();
    }

    public override void OnLateFrame()
    {
        if (_readVersion != AtlasVersion) // tags that meant nothing before may do so now
        {
            _readVersion = AtlasVersion;
            foreach (EmojiText text in GameObject.FindAll<EmojiText>())
                text.SetVerticesDirty();
        }
        _builder?.Tick();
    }

    public override void OnDestroy()
    {
        _builder?.Dispose();
        _builder = null;
        EmojiMemoryDisplay.UntrackObject(this);
    }

    /// <summary>Has the emoji of a text drawn from the next frame on.</summary>
    /// <returns>False when that was to happen anyway.</returns>
    public bool RegisterKey(EmojiText text)
    {
        ArgumentNullException.ThrowIfNull(text);
        return _builder?.Register(text) == true;
    }

    public void UnRegister(EmojiText text)
    {
        ArgumentNullException.ThrowIfNull(text);
        _builder?.Unregister(text);
    }

    /// <summary>Has the tags read anew of all texts on this object and below.</summary>
    public void ForceRebuild()
    {
        foreach (EmojiText text in GameObject.GetComponentsInChildren<EmojiText>())
            text.SetVerticesDirty();
    }

    public void ClearAllSprites() => _builder?.Clear();

    public bool isRendering(EmojiSpriteAsset? atlas) => atlas is not null && _builder?.IsRendering(atlas) == true;

    /// <summary>Whether an emoji of this name is known.</summary>
    public bool CanRendering(string tag) => _emoji.ContainsKey(tag);

    /// <summary>Whether an atlas of this number is known.</summary>
    public bool CanRendering(int number) => FindAtlas(number) is not null;

    public void PushRenderAtlas(EmojiSpriteAsset? atlas)
    {
        if (!atlas.Exists() || isRendering(atlas))
            return;
        _builder?.PushAtlas(atlas);
        if (_atlases.Contains(atlas))
            return;
        _atlases.Add(atlas);
        AtlasVersion++;
    }

    public EmojiSpriteAsset? FindAtlas(int number) => _atlases.Find(atlas => atlas.ID == number);

    public EmojiSpriteAsset? FindAtlas(string name) => _atlases.Find(atlas => atlas.AssetName == name);

    /// <summary>Draws now what would be drawn in the next frame.</summary>
    public void RenderRebuildImmediately() => _builder?.Tick();

    /// <summary>The emoji of a name and the atlas that holds it.</summary>
    [NotForScripts]
    public (EmojiSpriteAsset Atlas, SpriteInfoGroup Group)? FindSpriteGroup(string tag)
        => _emoji.TryGetValue(tag, out (EmojiSpriteAsset, SpriteInfoGroup) found) ? found : null;

    private void ReadTags()
    {
        foreach (EmojiSpriteAsset atlas in _atlases)
        {
            foreach (SpriteInfoGroup group in atlas.listSpriteGroup)
            {
                if (_emoji.ContainsKey(group.tag))
                    Log.Error($"already exist :{group.tag} ");
                _tags.Add(group.tag);
                _emoji[group.tag] = (atlas, group);
            }
        }
    }

    private void SwitchBuilder()
    {
        EmojiBuilder? old = _builder;
        if (old?.RenderTypeOf == RenderType)
            return;
        if (RenderType is not (EmojiRenderType.Unit or EmojiRenderType.Group))
        {
            Log.Error("not support yet");
            Enabled = false;
            return;
        }
        _builder = RenderType == EmojiRenderType.Unit ? new EmojiUnitBuilder() : new EmojiGroupBuilder(Transform);
        _builder.SetSpeed(AnimationSpeed);
        if (old is null)
            return;
        foreach (EmojiSpriteAsset atlas in old.Atlases)
            _builder.PushAtlas(atlas);
        foreach (EmojiText text in old.Texts)
            _builder.Register(text);
        old.Dispose();
    }
}
