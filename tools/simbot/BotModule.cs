using System.Collections.Concurrent;

namespace Source.Bot;

/// <summary>The bot's hands for a module of the rules: a nested class for each request that it sends.</summary>
public abstract class BotModule<T> where T : Module<T>
{
    protected static T InstanceReadonly => Module<T>.InstanceReadonly;

    public abstract class BotRequest<TR> : ISimulationTestRequest<CorvaneRequestContext> where TR : RequestBase, Module<T>.IModuleRequest
    {
        /// <summary>What was sent last, for the log.</summary>
        TR? _described;

        /// <summary>What is to be sent now.</summary>
        public TR? Request { get; private set; }

        public virtual int simulationPriority => 0;

        public bool SetupSimulationTest(CorvaneRequestContext context)
        {
            Request = Setup(context);
            _described = Request ?? _described;
            return Request != null;
        }

        public void PerformSimulationTest()
        {
            // What waits for a service of this process is done at once.
            Request!.RequestPerform().GetAwaiter().GetResult();
            BotModuleExtend.Add(typeof(TR).FullName!);
        }

        public override string ToString() => $"{GetType().FullName} {(_described == null ? "" : Serialization.SerializeToString(_described))}";

        /// <summary>Decides from the profile what makes sense now; null when nothing does.</summary>
        protected abstract TR? Setup(CorvaneRequestContext context);
    }
}

/// <summary>How often the requests of each kind were carried out, in all runs together.</summary>
public static class BotModuleExtend
{
    static readonly ConcurrentDictionary<string, int> Requests = [];

    public static IReadOnlyDictionary<string, int> GetRequests() => Requests;

    public static void Add(string name) => Requests.AddOrUpdate(name, 1, static (_, count) => count + 1);

    public static void Clear() => Requests.Clear();
}
