using Engine.Rendering.Views;

namespace Client.UI.Hud;

/// <summary>Keeps an element of the interface over a thing of the world, and shows its children while that is in sight.</summary>
/// <typeparam name="T">The kind of element. Each has cameras of its own.</typeparam>
public abstract class HudFollower<T> : ScriptComponent
{
    /// <summary>The place among the late calls at which the game's camera has moved.</summary>
    internal const int AfterCamera = 10;

    /// <summary>How many elements are switched on in one frame: those that come into sight together share the cost between several.</summary>
    private const int MostShown = 2;

    public static Camera? gameCamera { get => Running.GameCamera; set => Running.GameCamera = value; }
    public static Camera? uiCamera { get => Running.UICamera; set => Running.UICamera = value; }

    /// <summary>Metres from the camera beyond which the elements are hidden; 0 for none.</summary>
    public static float cullDistance { get => Running.CullDistance; set => Running.CullDistance = value; }

    public Transform? target;

    /// <summary>From the target to the point that is followed, in the world.</summary>
    public Vector3 offset;

    /// <summary>Whether the element is hidden while the point is beyond the edge of the screen.</summary>
    public bool disableIfInvisible = true;

    /// <summary>Off: the element stays hidden.</summary>
    public bool enableAll = true;

    private protected bool IsShown { get; private set; }

    private protected static State Running => World.Current.System<State>();

    public override void OnStart()
    {
        if (target.Exists())
        {
            SetVisible(false);
            return;
        }
        Log.Error("Expected to have 'target' set to a valid transform", this);
        Enabled = false;
    }

    public void SetVisible(bool visible)
    {
        IsShown = visible;
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).GameObject.SetActive(visible);
    }

    /// <summary>Whether a camera sees a viewport point within its picture.</summary>
    internal static bool IsOnScreen(Vector3 point) => point.X is > 0f and < 1f && point.Y is > 0f and < 1f;

    /// <summary>Shows or hides the element as the camera sees its target.</summary>
    /// <param name="point">The followed point in the camera's viewport.</param>
    /// <returns>Whether the target is in sight; the element may still have to wait for its turn.</returns>
    private protected bool Look(Camera camera, out Vector3 point)
    {
        Vector3 position = target!.Position;
        point = camera.WorldToViewportPoint(position + offset);
        bool isSeen = (point.Z > 0f || camera.IsOrthographic) && (!disableIfInvisible || IsOnScreen(point)) && enableAll
            && (cullDistance <= 0f || Vector3.DistanceSquared(camera.Transform.Position, position) <= cullDistance * cullDistance);
        if (isSeen ? !IsShown && MayShow() : IsShown)
            SetVisible(isSeen);
        return isSeen;
    }

    private static bool MayShow()
    {
        Running.Shown = (Clock.FrameCount, Running.Shown.Frame == Clock.FrameCount ? Running.Shown.Count + 1 : 1);
        return Running.Shown.Count <= MostShown;
    }

    private protected sealed class State : WorldSystem
    {
        public Camera? GameCamera;
        public Camera? UICamera;
        public float CullDistance;
        public float CullDepth = 6f;
        public (int Frame, int Count) Shown;
    }
}
