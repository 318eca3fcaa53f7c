namespace Client.UI.Models;

/// <summary>Numbers the places where views show their models; each place belongs to one view at a time.</summary>
/// <remarks>The lowest free number goes first: far from the middle of the world, floats are so coarse that bodies tremble.</remarks>
internal sealed class StageNumbers
{
    private readonly PriorityQueue<int, int> _free = new();
    private int _count;

    /// <returns>From 1 on.</returns>
    public int Take() => _free.Count > 0 ? _free.Dequeue() : ++_count;

    public void GiveBack(int number) => _free.Enqueue(number, number);
}
