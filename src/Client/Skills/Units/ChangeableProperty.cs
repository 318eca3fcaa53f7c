namespace Client.Skills.Units;

/// <summary>Something that acts may change for a while, see <see cref="TemporaryChanges"/>.</summary>
public sealed class ChangeableProperty<TTarget, TValue>(Func<TTarget, TValue> read, Action<TTarget, TValue> write) where TTarget : EngineObject
{
    public TValue Read(TTarget target) => read(target);

    public void Write(TTarget target, TValue value) => write(target, value);
}
