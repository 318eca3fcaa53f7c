namespace Client.UI.Models;

/// <summary>Where one of three characters in a view stands: left, in the middle or right. Rotations are Euler angles in degrees.</summary>
public sealed class TakingModelSetting : ScriptComponent
{
    public Vector3 LeftPosition, LeftRotation;
    public Vector3 MiddlePosition, MiddleRotation;
    public Vector3 RightPosition, RightRotation;

    /// <summary>The three places.</summary>
    public Transform? LeftTrans, MiddleTrans, RightTrans;

    /// <summary>A move that is tried out before <see cref="SaveSetting"/> keeps it.</summary>
    public float offsetValueX, offsetValueY, offsetValueZ;

    private int _side; // 0 left, 1 in the middle, 2 right

    private Vector3 Offset => new(offsetValueX, offsetValueY, offsetValueZ);

    /// <summary>Where the character stands at its place.</summary>
    private ref Vector3 Position => ref _side == 0 ? ref LeftPosition : ref _side == 1 ? ref MiddlePosition : ref RightPosition;

    private ref Vector3 Rotation => ref _side == 0 ? ref LeftRotation : ref _side == 1 ? ref MiddleRotation : ref RightRotation;

    private Transform Stand => (_side switch { 0 => LeftTrans, 1 => MiddleTrans, _ => RightTrans })!;

    /// <summary>Finds the places, and which of them the character stands on.</summary>
    public void Init()
    {
        if (!GameObject.ActiveSelf || Find("root_left") is not { } left || Find("root_middle") is not { } middle || Find("root_right") is not { } right)
            return;
        (LeftTrans, MiddleTrans, RightTrans) = (left, middle, right);
        (Transform.LocalPosition, Transform.LocalEulerAngles) = (Vector3.Zero, Vector3.Zero);
        _side = Transform.Parent?.Name switch { "root_left" => 0, "root_middle" => 1, "root_right" => 2, _ => _side };
    }

    /// <summary>Puts the character where one usually stands at its place, and keeps that.</summary>
    public void DefaultSetting()
    {
        if (IsReady())
            SetDefault();
    }

    /// <summary>The same for all three places.</summary>
    public void AllDefaultSetting()
    {
        if (!IsReady())
            return;
        int own = _side;
        for (_side = 0; _side < 3; _side++)
            SetDefault();
        _side = own;
    }

    /// <summary>Puts the character where it has been kept.</summary>
    public void ImportSetting()
    {
        if (!IsReady())
            return;
        (offsetValueX, offsetValueY, offsetValueZ) = (0f, 0f, 0f);
        Place();
    }

    /// <summary>Shows the character with the move that is being tried out.</summary>
    public void UpdateInEditor()
    {
        if (AreKnown || IsReady())
            Place();
    }

    /// <summary>Keeps the place as it is shown.</summary>
    public void SaveSetting()
    {
        if (!IsReady())
            return;
        (Position, Rotation) = (Position + Offset, Stand.EulerAngles);
        (offsetValueX, offsetValueY, offsetValueZ) = (0f, 0f, 0f);
    }

    private bool AreKnown => LeftTrans.Exists() && MiddleTrans.Exists() && RightTrans.Exists();

    private bool IsReady()
    {
        Init();
        return AreKnown && GameObject.ActiveSelf;
    }

    /// <remarks>The own view's places come first: there may be several views.</remarks>
    private Transform? Find(string name) => Transform.Parent?.Parent?.Find(name) ?? GameObject.Find(name)?.Transform;

    private void SetDefault()
    {
        (offsetValueX, offsetValueY, offsetValueZ) = (0f, 0f, 0f);
        (Position, Rotation) = (new((_side - 1) * 0.9f, -1.35f, 6f), new(0f, 170f + _side * 10f, 0f));
        Place();
    }

    private void Place() => (Stand.Position, Stand.EulerAngles) = (Position + Offset, Rotation);
}
