using System.Reflection;

namespace Corvane.Tests;

/// <summary>Implements a service interface for a test: each call goes to the method of the same name in an object of the test.</summary>
/// <remarks>That object needs only the methods that the test uses. All others throw.</remarks>
class FakeService : DispatchProxy
{
    object _answers = null!;

    public static T For<T>(object answers) where T : class
    {
        var service = Create<T, FakeService>();
        ((FakeService)(object)service)._answers = answers;
        return service;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        var types = method!.GetParameters().Select(parameter => parameter.ParameterType)
            .Where(type => type != typeof(CancellationToken)).ToArray();
        var answer = _answers.GetType().GetMethod(method.Name, types)
            ?? throw new NotImplementedException($"{_answers.GetType().Name} has no method {method.Name} with these parameters");
        return answer.Invoke(_answers, arguments![..types.Length]);
    }
}
