using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>The services that the shared logic expects from its host. Each test can replace them for itself.</summary>
sealed class TestServices : IServiceLocator
{
    public static readonly TestServices Instance = new();

    static readonly object[] Defaults = [NullStatisticEventReceiver.Instance, FakeService.For<ISlGlobalDataReader>(new NoGlobalData())];

    static readonly AsyncLocal<Dictionary<Type, object>?> Services = new();

    /// <summary>Replaces a service for the current test. Call it in the test itself: a replacement made in an awaited method may be lost on return.</summary>
    public static void Use<T>(T service) where T : class => (Services.Value ??= [])[typeof(T)] = service;

    public T Resolve<T>() where T : class => Services.Value?.GetValueOrDefault(typeof(T)) as T
        ?? Defaults.OfType<T>().FirstOrDefault() ?? throw new KeyNotFoundException(typeof(T).Name);

    public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();

    /// <summary>A service in which operators have stored no settings, so that those in the configuration apply.</summary>
    sealed class NoGlobalData
    {
        public Task<IReadOnlyList<DataBucket>> Subscribe(Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate) =>
            Task.FromResult<IReadOnlyList<DataBucket>>([]);
    }
}
