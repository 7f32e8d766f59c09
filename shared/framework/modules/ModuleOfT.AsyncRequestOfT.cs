namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>The base class of requests that await a service, such as the leaderboards, and return a <typeparamref name="TResult"/>.</summary>
    /// <remarks>Only servers have these services, so clients can't predict such a request, and wait for the response.</remarks>
    public abstract class AsyncRequest<TResult> : RequestBase<TResult>, IModuleRequest where TResult : Response
    {
        public override bool allowOfflineExecution => false;

        /// <summary>Awaits the service, changes the module and fills the response.</summary>
        /// <remarks>To refuse the request, call <see cref="RequestBase.Fail"/>. No changes are then kept.</remarks>
        protected abstract Task Process(T module, TResult response);

        public sealed override async Task Perform()
        {
            var module = GetModuleToChange<T>();
            var response = New<TResult>.Create();
            AddExtenderData(response);
            // A response with rewards, for example, records what the player receives from here until FinishResponse.
            response.ResponsePreProcess();
            await Process(module, response);
            FinishResponse(response);
        }

        /// <summary>Sends an event to the modules that observe it. Each module is awaited before the next is called.</summary>
        protected static Task DispatchServerAsyncEvent<TEvent>(TEvent data) where TEvent : IAsyncServerEvent =>
            Profile.current!.DispatchAsyncServerEvent(data);

        /// <summary>Lets the extenders, which are services that belong to the player's profile, add data to the response.</summary>
        static void AddExtenderData(TResult response)
        {
            foreach (var extender in Profile.current!.Extenders<IResponseHandler<TResult>>())
                extender.PerformRequest(response);
        }
    }
}
