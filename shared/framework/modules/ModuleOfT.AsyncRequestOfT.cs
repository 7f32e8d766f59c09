namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>The base class of requests that await a service, such as the leaderboards, and return a <typeparamref name="TResult"/>.</summary>
    /// <remarks>Only servers have these services, so clients can't predict such a request, and wait for the response.</remarks>
    public abstract class AsyncRequest<TResult> : RequestBase<TResult>, IModuleRequest where TResult : Response
    {
        public override bool allowOfflineExecution => false;

        protected abstract Task Process(T module, TResult response);

        public sealed override async Task Perform()
        {
            var module = GetModuleToChange<T>();
            var response = New<TResult>.Create();
            // Handlers add their data first, so that the request can still change it. For logins, this is the data that all players share.
            foreach (var handler in Profile.current!.Extenders<IResponseHandler<TResult>>())
                handler.PerformRequest(response);
            response.ResponsePreProcess();
            await Process(module, response);
            FinishResponse(response);
        }

        /// <summary>Sends an event to the modules that observe it. Each module is awaited before the next is called.</summary>
        protected static Task DispatchServerAsyncEvent<E>(E data) where E : IAsyncServerEvent => Profile.current!.DispatchAsyncServerEvent(data);
    }
}
