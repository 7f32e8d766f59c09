namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>The base class of requests that return no data and that only the server can run. Most of them wait for a service.</summary>
    /// <remarks>If the client can predict the result, derive from <see cref="Request"/> instead, so that the player needn't wait for the server.</remarks>
    public abstract class AsyncRequest : RequestBase
    {
        // The client sends the request and waits, without running the request itself.
        public override bool allowOfflineExecution => false;

        /// <summary>Checks the arguments, which are the request's public fields, and changes the module.</summary>
        /// <remarks>To refuse the request, call <see cref="RequestBase.Fail"/>. No changes are then kept.</remarks>
        protected abstract Task Process(T module);

        public sealed override Task Perform() => Process(GetModuleToChange<T>());
    }
}
