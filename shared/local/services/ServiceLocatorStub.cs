using Corvane.Contracts;

namespace Corvane;

/// <summary>The backend services of a game that runs without a backend: as much of them as the rules need.</summary>
public sealed class ServiceLocatorStub : IServiceLocator
{
    readonly GameContextBridge _bridge = new();
    readonly Dictionary<Type, object?> _services;

    /// <param name="profilesFolder">Where the local server keeps its profiles.</param>
    /// <param name="eventsFolder">Where timed events are kept.</param>
    /// <param name="extra">Further services by their interfaces, also in place of the ones here.</param>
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
