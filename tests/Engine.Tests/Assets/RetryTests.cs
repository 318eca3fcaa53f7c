using Engine.Assets;

namespace Engine.Tests.Assets;

public sealed class RetryTests
{
    [Theory]
    [InlineData(unchecked((int)0x80070020), 3)] // somebody else has the file open
    [InlineData(unchecked((int)0x80070070), 1)] // the disk is full
    public void OnlyWhatSomebodyMaySoonLetGoOfIsTriedAgain(int refusal, int expected)
    {
        int attempts = 0;
        Exception? error = Record.Exception(() => Retry.WhileInUse(() =>
        {
            if (++attempts < 3)
                throw new IOException("", refusal);
        }, patience: float.MaxValue));
        Assert.Equal((expected, expected == 3), (attempts, error is null));
    }
}
