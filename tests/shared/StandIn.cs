using System.Reflection;

namespace Corvane.Tests;

/// <summary>A service of many operations, of which a test answers a few: those that its object has methods for.</summary>
class StandIn : DispatchProxy
{
    object _answers = null!;

    public static T For<T>(object answers) where T : class
    {
        var service = Create<T, StandIn>();
        ((StandIn)(object)service)._answers = answers;
        return service;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        var types = method!.GetParameters().Select(parameter => parameter.ParameterType)
            .Where(type => type != typeof(CancellationToken)).ToArray();
        var answer = _answers.GetType().GetMethod(method.Name, types)
            ?? throw new NotImplementedException($"{_answers.GetType().Name} doesn't answer {method.Name}");
        return answer.Invoke(_answers, arguments![..types.Length]);
    }
}
