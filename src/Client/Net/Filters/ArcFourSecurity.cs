using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>The stream cipher RC4. Encryption and decryption are the same; without a key nothing changes.</summary>
public sealed class ArcFourSecurity : Security
{
    private readonly byte[] _state = new byte[256];
    private byte _i, _j;

    public ArcFourSecurity() { }

    private ArcFourSecurity(ArcFourSecurity other) => other._state.CopyTo(_state, 0);

    public override void SetParameter(Octets key)
    {
        if (key.Size() == 0)
            throw new ArgumentException("the cipher needs a key", nameof(key));
        for (int x = 0; x < 256; x++)
            _state[x] = (byte)x;
        byte j = 0;
        for (int x = 0; x < 256; x++)
        {
            j += (byte)(_state[x] + key.Span[x % key.Size()]);
            (_state[x], _state[j]) = (_state[j], _state[x]);
        }
        _i = _j = 0;
    }

    public override Octets Update(Octets data)
    {
        byte[] state = _state;
        byte i = _i, j = _j;
        foreach (ref byte value in data.Span)
        {
            byte first = state[++i];
            byte second = state[j += first];
            state[i] = second;
            state[j] = first;
            value ^= state[(byte)(first + second)];
        }
        (_i, _j) = (i, j);
        return data;
    }

    /// <summary>A cipher with this one's permutation, whose two indices begin at 0.</summary>
    public override Security Clone() => new ArcFourSecurity(this);
}
