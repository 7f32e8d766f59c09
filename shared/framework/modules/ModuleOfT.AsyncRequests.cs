namespace Corvane;

// The base classes of requests that await a service, such as the leaderboards. Only a server can run them, so the client doesn't predict them.
public abstract partial class Module<T>
{
    /// <summary>The base class of requests that await a service.</summary>
    /// <remarks>The bot needs none of these requests, so they don't implement <see cref="IModuleRequest"/>.</remarks>
    public abstract class AsyncRequest : RequestBase
    {
        public override bool allowOfflineExecution => false;

        protected abstract Task Process(T module);

        public sealed override Task Perform() => Process(GetModuleToChange<T>());
    }

    /// <summary>The base class of requests that await a service and return a <typeparamref name="TResult"/>.</summary>
    public abstract class AsyncRequest<TResult> : RequestBase<TResult>, IModuleRequest where TResult : Response
    {
        public override bool allowOfflineExecution => false;

        protected abstract Task Process(T module, TResult response);

        public sealed override async Task Perform()
        {
            var module = GetModuleToChange<T>();
            var response = New<TResult>.Create();
            // Unlike for a request that the client predicts, handlers can add data that only the server has. The request may overwrite it.
            foreach (var handler in Profile.current!.Extenders<IResponseHandler<TResult>>())
                handler.PerformRequest(response);
            response.ResponsePreProcess();
            await Process(module, response);
            FinishResponse(response);
        }

        /// <summary>Sends an event to the modules that observe it. Each module is awaited before the next is called.</summary>
        protected static Task DispatchServerAsyncEvent<E>(E data) where E : IAsyncServerEvent =>
            Profile.current!.DispatchAsyncServerEvent(data);
    }
}
