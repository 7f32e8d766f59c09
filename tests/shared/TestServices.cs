using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>The services of the host that the tests are. Each test sets up its own.</summary>
sealed class TestServices : IServiceLocator
{
    public static readonly TestServices Instance = new();

    static readonly object[] s_defaults = [NullStatisticEventReceiver.Instance, StandIn.For<ISlGlobalDataReader>(new NoGlobalData())];

    static readonly AsyncLocal<Dictionary<Type, object>?> s_services = new();

    /// <summary>To be called in the test itself: what an awaited method sets is gone when it returns.</summary>
    public static void Use<T>(T service) where T : class => (s_services.Value ??= [])[typeof(T)] = service;

    public T Resolve<T>() where T : class => s_services.Value?.GetValueOrDefault(typeof(T)) as T
        ?? s_defaults.OfType<T>().FirstOrDefault() ?? throw new KeyNotFoundException(typeof(T).Name);

    public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();

    /// <summary>Nothing is stored, so the configuration's own values hold.</summary>
    sealed class NoGlobalData
    {
        public Task<IReadOnlyList<DataBucket>> Subscribe(Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate) =>
            Task.FromResult<IReadOnlyList<DataBucket>>([]);
    }
}
