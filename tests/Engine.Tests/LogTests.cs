namespace Engine.Tests;

public sealed class LogTests
{
    [Fact]
    public void WhatAHandlerLogsReachesTheOthersButNotItself()
    {
        List<string> first = [], second = [];
        void Answer(string message, string stackTrace, LogKind kind)
        {
            first.Add(message);
            Log.Info("heard " + message);
        }
        void Note(string message, string stackTrace, LogKind kind) => second.Add(message);
        Log.ReceivedAnyThread += Answer;
        Log.ReceivedAnyThread += Note;
        try
        {
            Log.Info("one");
        }
        finally
        {
            Log.ReceivedAnyThread -= Answer;
            Log.ReceivedAnyThread -= Note;
        }
        Assert.Equal(["one"], first);
        Assert.Equal(["heard one", "one"], second);
    }
}
