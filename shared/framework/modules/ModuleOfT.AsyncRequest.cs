namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>The base class of requests that await a service, such as the one that links accounts, and return nothing.</summary>
    /// <remarks>Only servers have these services, so clients can't predict such a request, and wait for the response.</remarks>
    public abstract class AsyncRequest : RequestBase
    {
        public override bool allowOfflineExecution => false;

        protected abstract Task Process(T module);

        public sealed override Task Perform() => Process(GetModuleToChange<T>());
    }
}
