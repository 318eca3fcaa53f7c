using Engine.Scene.Saving;

namespace Engine.Scene;

/// <summary>Where a scene object stands: its place, turn and size within its parent, and its children.</summary>
/// <remarks>Values that aren't finite numbers are refused: the old ones stay.</remarks>
[ForScripts]
public class Transform : Component
{
    /// <summary>How many objects may lie below one another: many steps go down the tree level by level, and the stack ends somewhere.</summary>
    private const int MostLevels = 2000;

    private readonly SiblingList _children = new();
    private Transform? _parent;
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;

    private Matrix4x4 _localToWorld = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private bool _isOutdated = true; // while set, so it is for all descendants, and HasChanged is true
    private bool _hasChanged = true;

    /// <summary>Grows with every change of the placement that follows a look at it.</summary>
    internal int MoveCount { get; private set; }

    /// <summary>Grows when objects below this one come, go or change their order.</summary>
    internal int TreeVersion { get; private set; }

    /// <summary>Raised when the placement in the world changes; again only after somebody has read the new one.</summary>
    internal Action? Moved;

    /// <summary>Whether a renderer is or was beside it, which hears of the same: maps have very many, and delegates take memory.</summary>
    internal bool HasRenderer;

    /// <summary>How often any object has got another parent; whoever depends on what lies above looks again when it changes.</summary>
    internal static int ParentChanges { get; private set; }

    /// <summary>Relative to the parent.</summary>
    [Saved]
    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (!value.IsFinite() || value == _localPosition)
                return;
            _localPosition = value;
            OnLocalPositionSet();
            MarkChanged();
        }
    }

    [Saved]
    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            Quaternion rotation = Rotations.NormalizedOrIdentity(value);
            if (rotation == _localRotation)
                return;
            _localRotation = rotation;
            MarkChanged();
        }
    }

    [Saved]
    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (!value.IsFinite() || value == _localScale)
                return;
            _localScale = value;
            MarkChanged();
        }
    }

    /// <summary>In degrees, each within 0 to 360.</summary>
    public Vector3 LocalEulerAngles
    {
        get => _localRotation.ToEuler();
        set => LocalRotation = Rotations.FromEuler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = _parent is null ? value : _parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return _worldRotation;
        }
        set => LocalRotation = _parent is null ? value : Quaternion.Inverse(_parent.Rotation) * value;
    }

    /// <summary>In degrees, each within 0 to 360.</summary>
    public Vector3 EulerAngles
    {
        get => Rotation.ToEuler();
        set => Rotation = Rotations.FromEuler(value);
    }

    /// <summary>The size in the world; only near the truth where a turned child has an unevenly scaled parent.</summary>
    public Vector3 LossyScale => _parent is null ? _localScale : _parent.LossyScale * _localScale;

    /// <summary>Setting it turns the object, with the world's up; a zero direction changes nothing.</summary>
    public Vector3 Forward
    {
        get => Rotation.Rotate(Axis.Forward);
        set
        {
            if (value.IsFinite() && !value.IsZero())
                Rotation = Rotations.Look(value);
        }
    }

    public Vector3 Right
    {
        get => Rotation.Rotate(Axis.Right);
        set => TurnAxis(Axis.Right, value);
    }

    public Vector3 Up
    {
        get => Rotation.Rotate(Axis.Up);
        set => TurnAxis(Axis.Up, value);
    }

    public Matrix4x4 LocalToWorld => Placement;

    /// <summary><see cref="LocalToWorld"/> in its place, which spares a copy.</summary>
    internal ref readonly Matrix4x4 Placement
    {
        get
        {
            Update();
            return ref _localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal
        => Matrix4x4.Invert(LocalToWorld, out Matrix4x4 inverse) ? inverse : FlatInverse();

    /// <summary>Into this object's space but for its scale, so that lengths stay.</summary>
    internal Matrix4x4 WorldToUnscaled => Matrix4x4.CreateTranslation(-Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Rotation));

    /// <summary>Set by every change of the placement in the world; stays until somebody clears it.</summary>
    public bool HasChanged
    {
        get => _hasChanged;
        set
        {
            Update(); // so that the next change reports again
            _hasChanged = value;
        }
    }

    /// <summary>None at the top of the scene. Setting it keeps the placement in the world.</summary>
    public Transform? Parent
    {
        get => _parent;
        set => SetParent(value);
    }

    public Transform Root => _parent is null ? this : _parent.Root;

    /// <summary>How many others it lies below.</summary>
    internal int Level => _parent is null ? 0 : _parent.Level + 1;

    public int ChildCount => _children.Count;

    /// <summary>The children in their order, valid until it changes.</summary>
    public ReadOnlySpan<Transform> Children => _children.Items;

    /// <summary>The place among the brothers and sisters; setting it shifts the others.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            SiblingList siblings = Siblings;
            if (!siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            _parent?.NoteChildrenChange();
        }
    }

    /// <summary>How many levels the tree has from here on.</summary>
    private int LevelsBelow
    {
        get
        {
            int below = 0;
            foreach (Transform child in _children)
                below = Math.Max(below, child.LevelsBelow);
            return below + 1;
        }
    }

    private SiblingList Siblings => _parent is null ? World.Current.Roots : _parent._children;

    public Transform GetChild(int index) => _children[index];

    /// <summary>Makes an empty object below this one, at its place.</summary>
    [NotForScripts]
    public Transform AddChild(string name)
    {
        Transform child = new GameObject(name).Transform;
        child.SetParent(this, keepWorldPlacement: false);
        return child;
    }

    /// <summary>Hangs the object under another one, as the last child; none puts it at the top of the scene.</summary>
    public void SetParent(Transform? parent, bool keepWorldPlacement = true)
    {
        if (parent == _parent)
            return;
        if (parent is not null && parent.IsChildOf(this))
            throw new ArgumentException($"{this} can't become a child of itself", nameof(parent));
        parent?.CheckRoomFor(this);

        Vector3 position = Position, scale = LossyScale;
        Quaternion rotation = Rotation;
        bool isInWorld = parent is null || parent.GameObject.IsInWorld;
        Detach();
        _parent = parent;
        if (parent is not null)
        {
            parent._children.Add(this);
            parent.NoteChildrenChange();
        }
        else
            World.Current.Roots.Add(this);
        if (keepWorldPlacement)
        {
            Position = position;
            Rotation = rotation;
            LocalScale = parent is null ? scale : Divide(scale, parent.LossyScale);
        }
        ParentChanges++;
        MarkChanged();
        OnParentChanged(keepWorldPlacement);
        GameObject.SetInWorld(isInWorld);
        GameObject.RefreshActive();
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void DetachChildren()
    {
        while (_children.Count > 0)
            _children[0].SetParent(null);
    }

    /// <summary>Whether this is the other one or lies anywhere below it.</summary>
    public bool IsChildOf(Transform other)
    {
        for (Transform? node = this; node is not null; node = node._parent)
        {
            if (node == other)
                return true;
        }
        return false;
    }

    /// <summary>Follows a path such as "body/head" through the direct children of each level, inactive ones included.</summary>
    /// <remarks>"." stays where it is and ".." goes up.</remarks>
    public Transform? Find(ReadOnlySpan<char> path)
    {
        Transform? node = this;
        foreach (Range part in path.Split('/'))
        {
            ReadOnlySpan<char> name = path[part];
            node = name is "." ? node : name is ".." ? node._parent : node.ChildNamed(name);
            if (node is null)
                return null;
        }
        return node;
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>Turns a direction into the world; its length stays.</summary>
    public Vector3 TransformDirection(Vector3 local) => Rotation.Rotate(local);

    public Vector3 InverseTransformDirection(Vector3 world) => Quaternion.Inverse(Rotation).Rotate(world);

    public void Translate(Vector3 offset, Space space = Space.Self)
        => Position += space == Space.Self ? TransformDirection(offset) : offset;

    /// <summary>Turns by Euler angles in degrees.</summary>
    public void Rotate(Vector3 degrees, Space space = Space.Self)
    {
        Quaternion turn = Rotations.FromEuler(degrees);
        if (space == Space.Self)
            LocalRotation *= turn;
        else
            Rotation = turn * Rotation;
    }

    /// <summary>Goes round an axis through a point of the world.</summary>
    public void RotateAround(Vector3 point, Vector3 axis, float degrees)
    {
        Quaternion turn = Rotations.AngleAxis(degrees, axis);
        Position = point + turn.Rotate(Position - point);
        Rotation = turn * Rotation;
    }

    public void LookAt(Vector3 point) => LookAt(point, Axis.Up);

    public void LookAt(Vector3 point, Vector3 up)
    {
        Vector3 direction = point - Position;
        if (!direction.IsZero())
            Rotation = Rotations.Look(direction, up);
    }

    internal override void MarkDestroyed()
    {
        if (!IsGone && GameObject is { IsDestroyed: false } owner && owner.Transform == this)
            throw new InvalidOperationException($"{this} can't be taken from its object; destroy the object");
        base.MarkDestroyed();
    }

    /// <summary>Marks this object and all below it as moved.</summary>
    protected internal void MarkChanged()
    {
        if (_isOutdated)
            return;
        _isOutdated = _hasChanged = true;
        MoveCount++;
        TellMove();
        foreach (Transform child in Children)
            child.MarkChanged();
    }

    /// <summary>Brings a derived placement in line with a position that was set directly.</summary>
    private protected virtual void OnLocalPositionSet() { }

    /// <summary>Follows a new parent; a placement that depends on the parent is worked out anew unless the old one was kept.</summary>
    /// <remarks>Elements of the interface may lie below any object.</remarks>
    internal virtual void OnParentChanged(bool keptWorldPlacement)
    {
        foreach (Transform child in _children)
            child.OnParentChanged(keptWorldPlacement: false);
    }

    internal void NoteChildrenChange()
    {
        for (Transform? node = this; node is not null; node = node._parent)
            node.TreeVersion++;
        OnChildrenChanged();
    }

    private protected virtual void OnChildrenChanged() { }

    /// <summary>Moves the object without changing what its position is derived from.</summary>
    private protected void SetDerivedPosition(Vector3 position)
    {
        if (position == _localPosition)
            return;
        _localPosition = position;
        MarkChanged();
    }

    /// <exception cref="ArgumentException">The tree would become too deep.</exception>
    internal void CheckRoomFor(Transform child)
    {
        int levels = child.LevelsBelow;
        for (Transform? node = this; node is not null; node = node._parent)
            levels++;
        if (levels > MostLevels)
            throw new ArgumentException($"{child} can't lie below {this}: no more than {MostLevels} objects fit below one another");
    }

    internal void Detach()
    {
        if (_parent is null)
            World.Current.Roots.Remove(this);
        else
        {
            _parent._children.Remove(this);
            if (!_parent.IsGone)
                _parent.NoteChildrenChange();
        }
        _parent = null;
    }

    /// <summary>Hangs a part of a tree that is being built under its parent; nothing runs yet.</summary>
    internal void AdoptBuilt(Transform child)
    {
        child._parent = this;
        _children.Add(child);
    }

    /// <summary>Takes over the place in the tree of the transform that this one replaces.</summary>
    internal void Replace(Transform old)
    {
        _parent = old._parent;
        SiblingList? siblings = _parent?._children ?? (old.GameObject.IsInWorld ? World.Current.Roots : null);
        if (siblings is not null)
            siblings[siblings.IndexOf(old)] = this;
        foreach (Transform child in old._children)
        {
            child._parent = this;
            _children.Add(child);
        }
        old._children.Clear();
        old._parent = null;
        (Moved, HasRenderer) = (old.Moved, old.HasRenderer);
        _localPosition = old._localPosition;
        _localRotation = old._localRotation;
        _localScale = old._localScale;
        foreach (Transform child in _children)
            child.MarkChanged(); // as outdated as this one, else the next move wouldn't reach them
        OnParentChanged(keptWorldPlacement: true);
        TellMove(); // to wherever the new kind of placement puts it
    }

    private void TellMove()
    {
        Moved?.Invoke();
        if (HasRenderer && !IsGone)
            GameObject.TellRenderers();
    }

    private void Update()
    {
        if (!_isOutdated)
            return;
        Matrix4x4 turned = Matrix4x4.CreateFromQuaternion(_localRotation);
        _localToWorld = Matrix4x4.Create(turned.X * _localScale.X, turned.Y * _localScale.Y, turned.Z * _localScale.Z, new(_localPosition, 1f));
        _worldRotation = _localRotation;
        if (_parent is not null)
        {
            _parent.Update();
            _localToWorld *= _parent._localToWorld;
            _worldRotation = _parent._worldRotation * _localRotation;
        }
        _isOutdated = false;
    }

    private void TurnAxis(Vector3 axis, Vector3 direction)
    {
        if (direction.IsFinite() && !direction.IsZero())
            Rotation = Rotations.FromTo(axis, direction);
    }

    private Transform? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (Transform child in _children)
        {
            if (name.SequenceEqual(child.Name) && (!child.IsDestroyed || IsDestroyed))
                return child;
        }
        return null;
    }

    /// <summary>The inverse where a scale of 0 leaves none: along that axis everything maps to 0.</summary>
    private Matrix4x4 FlatInverse() => WorldToUnscaled * Matrix4x4.CreateScale(Divide(Vector3.One, LossyScale));

    private static Vector3 Divide(Vector3 value, Vector3 by)
        => new(by.X == 0f ? 0f : value.X / by.X, by.Y == 0f ? 0f : value.Y / by.Y, by.Z == 0f ? 0f : value.Z / by.Z);
}
