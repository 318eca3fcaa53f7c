/*
 * Checks that an ActiveList can be changed while it is walked, keeps members in the order they
 * were last added, and takes each just once.
 */
namespace Engine.Tests.Scene;

public sealed class ActiveListTests : IDisposable
{
    private readonly World _world = new();
    private readonly ActiveList<Transform> _list = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void MembersComeAndGoDuringAWalk()
    {
        Transform[] made = [.. Enumerable.Range(0, 40).Select(i => new GameObject($"{i}").Transform)];
        foreach (Transform one in made[..30])
            _list.Add(one);
        _list.Add(made[3]);
        string walked = "";
        foreach (Transform one in _list)
        {
            walked += one.Name + " ";
            foreach (Transform gone in made[4..28])
                _list.Remove(gone);
            foreach (Transform late in made[30..])
                _list.Add(late);
            _list.Remove(made[0]);
            _list.Add(made[0]); // off and on again: it was switched on last
        }
        // The walk skips 4 to 27, removed in its first step, and doesn't reach 30 to 39 or the
        // second coming of 0, which were added after it began.
        Assert.Equal("0 1 2 3 28 29 ", walked);
        // Left are 1, 2, 3, 28, 29, the ten late ones and 0, which makes 16.
        Assert.Equal((made[1], made[0], 16), (_list.First, _list.Last, _list.Count));
        for (int i = 0; i < 1000; i++) // gaps are closed, so a list doesn't grow with its changes
        {
            _list.Remove(made[i % 40]);
            _list.Add(made[i % 40]);
        }
        List<string> order = [];
        _list.ForEach(one => order.Add(one.Name));
        // 1000 changes are 25 rounds of 40, and the last round moved 0 to 39 to the end in turn.
        Assert.Equal(Enumerable.Range(0, 40).Select(i => $"{i}"), order);
    }
}
