namespace Engine.Assets;

/// <summary>An asset that is being loaded beside the running game.</summary>
/// <remarks>What only the main thread can do, such as building a template, happens at the first look at <see cref="Asset"/>, so the caller chooses the frame.</remarks>
public sealed class AssetRequest : IOperation
{
    private readonly Task<Func<EngineObject?>> _preparation;
    private bool _isTaken;

    internal AssetRequest(Task<Func<EngineObject?>> preparation) => _preparation = preparation;

    public bool IsDone => _preparation.IsCompleted;

    /// <summary>The asset once the request is done; none when it is damaged, which is logged.</summary>
    public EngineObject? Asset
    {
        get
        {
            if (!_isTaken && IsDone)
            {
                _isTaken = true;
                field = _preparation.Result();
            }
            return field;
        }
    }
}
