namespace Client.Drama;

/// <summary>Plays the events of another object and waits for them.</summary>
[Unread("mEvents")]
public sealed class WEventPlayOther : WEvent
{
    public GameObject? eventObj;

    private WEvent[] _events = [];

    protected override void OnBegin() => _events = Adopt(eventObj);

    protected override void OnUpdate()
    {
        if (Array.TrueForAll(_events, played => played.IsFinish()))
            Finish();
    }
}
