using System.Globalization;
using Client.Sdk.Android;

namespace Client.Tests.Sdk;

/// <summary>An Android application that notes what the game calls, and gives prepared answers.</summary>
internal sealed class NotingApp : IAndroidApp, IJavaObject
{
    /// <summary>Such as "pay(a, b)".</summary>
    public List<string> Calls { get; } = [];

    /// <summary>A method without one answers nothing; an exception is thrown.</summary>
    public Dictionary<string, object> Answers { get; } = [];

    public IJavaObject Activity => this;

    public object? this[string field]
    {
        get => throw new JavaException(field);
        set => throw new JavaException(field);
    }

    public IJavaObject Create(string className) => throw new JavaException(className);

    public object ReadStatic(string className, string field) => throw new JavaException(field);

    public object? CallStatic(string className, string method, params object?[] arguments) => Call(method, arguments);

    public object? Call(string method, params object?[] arguments)
    {
        Calls.Add($"{method}({string.Join(", ", arguments.Select(Describe))})");
        object? answer = Answers.GetValueOrDefault(method);
        return answer is Exception error ? throw error : answer;
    }

    private static string Describe(object? argument)
        => argument is Array list ? $"[{string.Join(" ", list.Cast<object>())}]" : Convert.ToString(argument, CultureInfo.InvariantCulture)!;
}
