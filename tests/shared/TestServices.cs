using System.Collections.Concurrent;

namespace Corvane.Tests;

/// <summary>The services of the host that the tests are.</summary>
sealed class TestServices : IServiceLocator
{
    public static readonly TestServices Instance = new();

    readonly ConcurrentDictionary<Type, object> _services = new() { [typeof(IStatisticEventReceiver)] = NullStatisticEventReceiver.Instance };

    public void Set<T>(T service) where T : class => _services[typeof(T)] = service;

    public T Resolve<T>() where T : class =>
        (T)(_services.GetValueOrDefault(typeof(T)) ?? throw new KeyNotFoundException(typeof(T).Name));

    public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();
}
