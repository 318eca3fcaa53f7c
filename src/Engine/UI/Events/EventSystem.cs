using System.Runtime.InteropServices;
using Engine.Scene.Saving;

namespace Engine.UI.Events;

/// <summary>Turns what the player does into events of the user interface. A scene has one.</summary>
[ForScripts]
public class EventSystem : ScriptComponent, IListed<EventSystem>
{
    /// <summary>Objects that handlers may select because another one was, before that ends.</summary>
    private const int MostInARow = 100;

    private readonly List<InputModule> _modules = [];
    private readonly List<RaycastResult> _found = []; // reused
    private GameObject? _selected;
    private bool _isSelecting;
    private (GameObject? Target, BaseEventData? Data)? _selectNext; // asked for while another object was being selected

    /// <summary>The running one; none when the scene has none.</summary>
    public static EventSystem? Current => World.Active<EventSystem>().First;

    /// <summary>Whether the arrow keys, enter and escape reach the selected object.</summary>
    [Saved]
    public bool SendsNavigation { get; set; } = true;

    /// <summary>The object that keys go to; none when nothing is selected.</summary>
    public GameObject? SelectedObject
    {
        get => _selected.IfExists();
        set => Select(value);
    }

    /// <summary>The module that reads the input.</summary>
    public InputModule? CurrentModule { get; private set; }

    /// <summary>Selects an object; the one before and then the new one hear of it.</summary>
    public void Select(GameObject? target, BaseEventData? data = null)
    {
        if (_isSelecting)
        {
            _selectNext = (target, data);
            return;
        }
        _selectNext = (target, data);
        for (int i = 0; _selectNext is { } next; i++)
        {
            _selectNext = null;
            if (i == MostInARow)
                Log.Warning($"{next.Target} isn't selected: handlers keep selecting each other's objects");
            else if (next.Target != _selected)
                SelectNow(next.Target, next.Data ?? new(this));
        }
    }

    /// <summary>Finds everything under a point of the screen, through all raycasters; what is seen on top comes first.</summary>
    /// <param name="data">Only its position counts.</param>
    [NotForScripts]
    public void RaycastAll(PointerEventData data, List<RaycastResult> results)
    {
        results.Clear();
        foreach (Raycaster raycaster in World.Active<Raycaster>())
            Guard.Run(raycaster, (data, results), static (raycaster, pointer) => raycaster.Raycast(pointer.data, pointer.results));
        if (results.Count > 1)
            StableSort(results);
    }

    /// <summary>Everything under a point of the screen, what is seen on top first.</summary>
    public List<RaycastResult> RaycastAll(Vector2 screenPoint)
    {
        List<RaycastResult> results = [];
        RaycastAll(new PointerEventData(this) { Position = screenPoint }, results);
        return results;
    }

    /// <summary>Whether an element of the user interface lies under a point of the screen.</summary>
    public static bool IsElementAt(Vector2 screenPoint)
    {
        if (Current is not { } system)
            return false;
        system.RaycastAll(new PointerEventData(system) { Position = screenPoint }, system._found);
        bool isOver = system._found.Count > 0;
        system._found.Clear();
        return isOver;
    }

    /// <summary>Whether a pointer is over an element of the user interface.</summary>
    /// <param name="pointerId">-1 for the mouse, else the number of the finger.</param>
    public bool IsPointerOverUI(int pointerId = -1) => CurrentModule.Exists() && CurrentModule.IsPointerOverUI(pointerId);

    public override void OnDisable()
    {
        CurrentModule.IfExists()?.Deactivate();
        CurrentModule = null;
    }

    public override void OnFrame()
    {
        if (Current != this)
            return;
        GameObject.GetComponents(_modules);
        InputModule? chosen = _modules.Find(module => module.IsActiveAndEnabled && module.ShouldRun);
        _modules.Clear();
        if (chosen != CurrentModule)
        {
            CurrentModule.IfExists()?.Deactivate();
            CurrentModule = chosen;
        }
        CurrentModule?.Process();
    }

    /// <summary>Keeps the order of equal results, in which each raycaster has put its own.</summary>
    private static void StableSort(List<RaycastResult> results)
    {
        Span<RaycastResult> span = CollectionsMarshal.AsSpan(results);
        for (int i = 1; i < span.Length; i++)
        {
            RaycastResult moved = span[i];
            int index = i;
            for (; index > 0 && Compare(moved, span[index - 1]) < 0; index--)
                span[index] = span[index - 1];
            span[index] = moved;
        }
    }

    private void SelectNow(GameObject? target, BaseEventData data)
    {
        _isSelecting = true;
        EventRouter.Send<IDeselect, BaseEventData>(SelectedObject, data, static (handler, data) => handler.OnDeselect(data));
        _selected = target;
        EventRouter.Send<ISelect, BaseEventData>(target, data, static (handler, data) => handler.OnSelect(data));
        _isSelecting = false;
    }

    /// <summary>Negative when the first result is seen in front of the other one.</summary>
    private static int Compare(in RaycastResult one, in RaycastResult other)
    {
        if (one.Raycaster != other.Raycaster)
        {
            int byCamera = DepthOf(other.Raycaster).CompareTo(DepthOf(one.Raycaster));
            if (byCamera != 0)
                return byCamera;
        }
        int byOrder = other.SortingOrder.CompareTo(one.SortingOrder);
        if (byOrder != 0)
            return byOrder;
        return one.Raycaster == other.Raycaster ? other.Depth.CompareTo(one.Depth) : one.Distance.CompareTo(other.Distance);
    }

    /// <summary>Overlays lie in front of all cameras.</summary>
    private static float DepthOf(Raycaster? raycaster) => raycaster?.EventCamera?.Depth ?? float.PositiveInfinity;
}
