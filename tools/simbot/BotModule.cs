using System.Collections.Concurrent;

namespace Source.Bot;

/// <summary>The actions of the bot for one module. Each nested class decides when to send one kind of request.</summary>
/// <typeparam name="T">The module.</typeparam>
public abstract class BotModule<T> where T : Module<T>
{
    protected static T InstanceReadonly => Module<T>.InstanceReadonly;

    /// <summary>An action of the bot that sends one kind of request.</summary>
    /// <typeparam name="TR">The request.</typeparam>
    public abstract class BotRequest<TR> : ISimulationTestRequest<CorvaneRequestContext> where TR : RequestBase, Module<T>.IModuleRequest
    {
        /// <summary>The last request that was prepared, for the log.</summary>
        TR? _described;

        /// <summary>The request to send next, or null.</summary>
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
            // This doesn't block, because the services that a request may wait for are in this process and respond immediately.
            Request!.RequestPerform().GetAwaiter().GetResult();
            BotModuleExtend.Add(typeof(TR).FullName!);
        }

        public override string ToString() => $"{GetType().FullName} {(_described == null ? "" : Serialization.SerializeToString(_described))}";

        /// <summary>Returns a request that makes sense in the current state of the profile, or null.</summary>
        protected abstract TR? Setup(CorvaneRequestContext context);
    }
}

/// <summary>Counts the performed requests by type, in all runs together.</summary>
public static class BotModuleExtend
{
    static readonly ConcurrentDictionary<string, int> Requests = [];

    public static IReadOnlyDictionary<string, int> GetRequests() => Requests;

    public static void Add(string name) => Requests.AddOrUpdate(name, 1, static (_, count) => count + 1);

    public static void Clear() => Requests.Clear();
}
