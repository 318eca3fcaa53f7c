using Engine.Rendering.Views;

namespace Client.UI.Hud;

/// <summary>Shows floating texts over an actor, with a holder that it borrows while there are some.</summary>
[LateOrder(UHUDFollowTarget.AfterCamera)]
public abstract class OverheadTexts<T> : ScriptComponent where T : FloatingTexts
{
    // Each kind has its own.
    public static Camera? gameCamera { get => Running.GameCamera; set => Running.GameCamera = value; }
    public static Camera? uiCamera { get => Running.UICamera; set => Running.UICamera = value; }

    /// <summary>The parent of the texts.</summary>
    public static Transform? hudRoot { get => Running.HudRoot; set => Running.HudRoot = value; }

    /// <summary>From an actor's place to that of its texts, in the world.</summary>
    public static Vector3 delatPos { get => Running.Offset; set => Running.Offset = value; }

    /// <summary>Whether the texts are shown now.</summary>
    public bool _isVisible;

    private T? _texts;

    private HudHolders<T> Holders => Running.Holders ??= MakeHolders();

    /// <summary>The point of the world that the texts stand at.</summary>
    protected abstract Vector3 Position { get; }

    /// <summary>Whether texts are shown whose place is beyond the edge of the screen.</summary>
    protected virtual bool ShowsBeyondScreen => false;

    private protected static State Running => World.Current.System<State>();

    public override void OnEnable() => Show(_isVisible);

    public override void OnDisable() => _texts.IfExists()?.GameObject.SetActive(false);

    public override void OnDestroy() => Release();

    /// <summary>Moves the texts to where the camera sees their place, or gives the holder back after the last one.</summary>
    public override void OnLateFrame()
    {
        if (!_texts.Exists())
            return;
        if (!_texts.isVisible)
        {
            Release();
            return;
        }
        if (!gameCamera.Exists() || !uiCamera.Exists())
            return;
        Vector3 point = gameCamera.WorldToViewportPoint(Position);
        Show((point.Z > 0f || gameCamera.IsOrthographic) && (ShowsBeyondScreen || UHUDFollowTarget.IsOnScreen(point)));
        if (!_isVisible)
            return;
        _texts.Transform.Position = uiCamera.ViewportToWorldPoint(point) with { Z = 0f };
        _texts.Transform.LocalScale = Vector3.One;
    }

    private protected abstract HudHolders<T> MakeHolders();

    /// <summary>Gives what texts can be added to; none as long as there is nowhere to show them.</summary>
    protected T? Borrow() => _texts = _texts.IfExists() ?? (hudRoot.Exists() ? Holders.Take(hudRoot) : null);

    private void Show(bool isShown)
    {
        _isVisible = isShown;
        _texts.IfExists()?.GameObject.SetActive(isShown);
    }

    private void Release()
    {
        _isVisible = false;
        if (_texts.Exists())
            Holders.Return(_texts);
        _texts = null;
    }

    private protected sealed class State : WorldSystem
    {
        public HudHolders<T>? Holders;
        public GameObject? Template; // of the texts
        public Camera? GameCamera;
        public Camera? UICamera;
        public Transform? HudRoot;
        public Vector3 Offset;
    }
}
