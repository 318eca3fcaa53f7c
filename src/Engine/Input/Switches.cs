namespace Engine.Input;

/// <summary>The state of the keys, or of the mouse buttons, in this frame.</summary>
internal sealed class Switches(int count)
{
    private readonly bool[] _isDown = new bool[count];
    private readonly bool[] _wentDown = new bool[count];
    private readonly bool[] _wentUp = new bool[count];

    /// <remarks>A press shorter than a frame still counts as held in that frame.</remarks>
    public bool IsHeld(int index) => (uint)index < (uint)count && (_isDown[index] || _wentDown[index]);

    /// <summary>Whether it is down at this very moment.</summary>
    public bool IsDown(int index) => _isDown[index];

    public bool WentDown(int index) => (uint)index < (uint)count && _wentDown[index];

    public bool WentUp(int index) => (uint)index < (uint)count && _wentUp[index];

    public void BeginFrame()
    {
        Array.Clear(_wentDown);
        Array.Clear(_wentUp);
    }

    public void Press(int index)
    {
        if ((uint)index >= (uint)count || _isDown[index])
            return;
        _isDown[index] = _wentDown[index] = true;
    }

    public void Release(int index)
    {
        if ((uint)index >= (uint)count || !_isDown[index])
            return;
        _isDown[index] = false;
        _wentUp[index] = true;
    }

    public void ReleaseAll()
    {
        for (int i = 0; i < count; i++)
            Release(i);
    }

    /// <summary>Forgets everything without reporting it as let go.</summary>
    public void Reset()
    {
        Array.Clear(_isDown);
        BeginFrame();
    }
}
