using Corvane.Contracts;

namespace Corvane;

/// <summary>Provides the services that the local server needs in a game without a backend.</summary>
public sealed class ServiceLocatorStub : IServiceLocator
{
    readonly GameContextBridge _bridge = new();
    readonly Dictionary<Type, object?> _services;

    /// <param name="profilesFolder">The folder with the profiles.</param>
    /// <param name="eventsFolder">The folder with the timed events.</param>
    /// <param name="extra">Additional services by their interfaces. They replace the default services with the same interfaces.</param>
    public ServiceLocatorStub(string profilesFolder, string eventsFolder, params IEnumerable<(Type type, object? service)> extra)
    {
        var globalData = new GlobalDataServiceStub();
        _services = new()
        {
            [typeof(IIdMapperService)] = new IdMapperStub(profilesFolder),
            [typeof(IStatisticEventReceiver)] = new StatisticEventReceiverStub(),
            [typeof(IBillingService)] = new PaymentServiceStub(),
            [typeof(ISlGlobalDataReader)] = globalData,
            [typeof(ISlGlobalDataWriter)] = globalData,
            [typeof(ITLEScheduler)] = new TLESchedulerStub(eventsFolder),
            [typeof(ILogger)] = Logger.Current,
            [typeof(IPlayerProfileReadonlyRepository)] = new ProfileReadonlyRepositoryStub(_bridge, profilesFolder),
        };
        foreach (var (type, service) in extra)
            _services[type] = service;
    }

    public void SetGameContext(IGameContext context) => _bridge.SetGameContext(context);

    public T Resolve<T>() where T : class => (T)_services[typeof(T)]!;

    public T ResolveScoped<T>(object scope) where T : class => throw new NotImplementedException();
}
