using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>The services of the host that the tests are. Each test sets up its own.</summary>
sealed class TestServices : IServiceLocator
{
    public static readonly TestServices Instance = new();

    static readonly object[] Defaults = [NullStatisticEventReceiver.Instance, StandIn.For<ISlGlobalDataReader>(new NoGlobalData())];

    static readonly AsyncLocal<Dictionary<Type, object>?> Services = new();

    /// <summary>To be called in the test itself: what an awaited method sets is gone when it returns.</summary>
    public static void Use<T>(T service) where T : class => (Services.Value ??= [])[typeof(T)] = service;

    public T Resolve<T>() where T : class => Services.Value?.GetValueOrDefault(typeof(T)) as T
        ?? Defaults.OfType<T>().FirstOrDefault() ?? throw new KeyNotFoundException(typeof(T).Name);

    public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();

    /// <summary>Nothing is stored, so the configuration's own values hold.</summary>
    sealed class NoGlobalData
    {
        public Task<IReadOnlyList<DataBucket>> Subscribe(Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate) =>
            Task.FromResult<IReadOnlyList<DataBucket>>([]);
    }
}
