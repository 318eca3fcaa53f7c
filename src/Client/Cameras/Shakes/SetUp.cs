namespace Client.Cameras.Shakes;

/// <summary>How an object follows the turns of the device, see <see cref="ShakeTarget"/>.</summary>
[ForScripts]
public sealed class SetUp
{
    public float sensitivity = 15f;
    public float maxturnSpeed = 35f;
    public float maxTilt = 35f;
    public float posRate = 1.5f;

    /// <summary>Degrees up and down.</summary>
    public float maxMove_X = 4f;

    /// <summary>Degrees to the sides.</summary>
    public float maxMove_Y = 5f;

    /// <summary>How much the object turns with the device, and how quickly it gets there.</summary>
    public float sensitivityNew = 10f;

    public float resetTimer = 0.2f;
    public float resetSensitity = 10f;
}
