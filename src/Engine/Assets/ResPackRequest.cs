namespace Engine.Assets;

/// <summary>A pack that is being opened beside the running game.</summary>
public sealed class ResPackRequest : IOperation
{
    private readonly Task<ResPack?> _opening;

    internal ResPackRequest(Task<ResPack?> opening) => _opening = opening;

    public bool IsDone => _opening.IsCompleted;

    /// <summary>The pack once the request is done; none when it is damaged.</summary>
    public ResPack? Pack => _opening.IsCompletedSuccessfully ? _opening.Result : null;
}
