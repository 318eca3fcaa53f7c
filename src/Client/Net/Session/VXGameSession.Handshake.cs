using Client.Diagnostics;
using Client.Lua;
using Client.Net.Buffers;
using Client.Net.Filters;
using Client.Net.Protocols;

namespace Client.Net.Session;

public sealed partial class VXGameSession
{
    private const int NonceSize = 16;

    /// <summary>Times that a server may ask who is there; each answer costs the game some work.</summary>
    private const int MostChallenges = 100;

    private readonly Octets _passwordBytes = new(); // as sent; the key exchange needs them
    private int _challenges; // on this connection

    /// <summary>Answers the server's challenge with name and password, if the scripts accept its version.</summary>
    /// <param name="stream">Stands behind the frame's header.</param>
    /// <returns>False when they don't.</returns>
    [ForScripts]
    public bool OnPrtc_Challenge(OctetsStream? stream)
    {
        if (_challenges == MostChallenges)
        {
            if (_isConnected)
                Log.Warning("the connection ends: the server asks again and again who is there");
            NetMan.Disconnect(isDeleted: false);
            return false;
        }
        _challenges++;
        try
        {
            ChallengeMessage challenge = new();
            challenge.unmarshal(stream ?? throw new OctetsException());
            Log.Info("the server asks who is there");
            if (!AcceptsVersion(challenge))
                return false;
            _passwordBytes.replace(new Octets(_password ?? ""));
            SendNetData(new ChallengeAnswer
            {
                userName = new(_userName ?? ""),
                mode = challenge.mode,
                password = _passwordBytes.Clone(),
                deviceInfo = new(DeviceInfoText.Build()),
            });
        }
        catch (Exception error)
        {
            Log.Warning($"the server's challenge can't be answered: {error}");
        }
        return true;
    }

    /// <summary>Sends random bytes for the key; from then on the server packs all it sends.</summary>
    /// <param name="stream">Stands behind the frame's header.</param>
    [ForScripts]
    public bool OnPrtc_KeyExchange(OctetsStream? stream)
    {
        KeyExchangeMessage exchange = new();
        exchange.unmarshal(stream ?? throw new OctetsException());
        Log.Info("keys are exchanged");
        Security.Create("RANDOM").Update(exchange.nonce.Resize(NonceSize));
        if (NetMan.Session is { } session)
            NetMan.SetInputSecurity(session, "DECOMPRESSSECURITY", GenerateKey(_passwordBytes, exchange.nonce));
        SendNetData(exchange);
        return true;
    }

    /// <summary>The keyed digest of the random bytes, which only somebody with the password can compute.</summary>
    private static Octets GenerateKey(Octets password, Octets nonce)
    {
        HmacMd5Hash digest = new();
        digest.SetParameter(password);
        digest.Update(nonce);
        return digest.Final(new());
    }

    /// <remarks>A failing script doesn't keep the player out.</remarks>
    private static bool AcceptsVersion(ChallengeMessage challenge)
    {
        using ScriptAnswer answer = ScriptFunction.Ask("OnChallengeCheckVersion", (int)challenge.version, ScriptValue.Of(challenge.versionInfo));
        if (answer.Error is { } error)
            Log.Warning("OnChallengeCheckVersion failed: " + error);
        return !answer.IsGiven || answer.Flag();
    }
}
