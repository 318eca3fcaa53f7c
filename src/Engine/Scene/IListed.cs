namespace Engine.Scene;

/// <summary>A component that the world keeps in a list while it is on.</summary>
public interface IListed
{
    internal void Join();

    internal void Leave();
}

/// <summary>The same, in <see cref="World.Active{T}"/> of its class.</summary>
public interface IListed<T> : IListed where T : Component, IListed<T>
{
    void IListed.Join() => World.Active<T>().Add((T)this);

    void IListed.Leave() => World.Active<T>().Remove((T)this);
}
