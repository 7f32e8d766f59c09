namespace Corvane;

// The base classes of requests. A request that can be predicted runs on client and server, one that awaits a service only on the server.
public abstract partial class Module<T>
{
    /// <summary>The current profile's module for the running request. Unlike <see cref="Instance"/>, never null.</summary>
    static T ModuleToChange => Profile.current!.GetModule<T>(readOnly: false)!;

    /// <summary>A request that changes this module. The bot of <c>tools/simbot</c> sends requests through this interface.</summary>
    public interface IModuleRequest
    {
        /// <summary>Runs the request at once on the current profile.</summary>
        Task RequestPerform();
    }

    /// <summary>The base class of requests that change the module. The public fields of a request are its arguments.</summary>
    public abstract class Request : RequestBase, IModuleRequest
    {
        protected abstract void Process(T module);

        public sealed override Task Perform()
        {
            AssertMayPerform();
            Process(ModuleToChange);
            return Task.CompletedTask;
        }

        Task IModuleRequest.RequestPerform() => Perform();
    }

    /// <summary>The base class of requests that end a waiting time in exchange for diamonds.</summary>
    public abstract class SpeedupRequest : Request, ICashSpeedupRequest
    {
        /// <summary>The price that the player has accepted, in diamonds. A public field, so that it is sent like all arguments.</summary>
        public int cash;

        /// <summary>The same as <see cref="cash"/>, for code that sends requests of all modules.</summary>
        public int Cash
        {
            get => cash;
            set => cash = value;
        }
    }

    /// <summary>The base class of requests that change the module and return a <typeparamref name="TResult"/>.</summary>
    /// <remarks>Client and server must create the same response, so no <see cref="IResponseHandler{T}"/> can add data that only the server has.</remarks>
    public abstract class Request<TResult> : RequestBase<TResult>, IModuleRequest where TResult : Response
    {
        protected abstract void Process(T module, TResult response);

        public sealed override Task Perform()
        {
            AssertMayPerform();
            var module = ModuleToChange;
            Response = New<TResult>.Create();
            Response.ResponsePreProcess();
            Process(module, Response);
            Response.ResponsePostProcess();
            KeepResponse(Response);
            return Task.CompletedTask;
        }

        Task IModuleRequest.RequestPerform() => Perform();
    }

    /// <summary>The base class of requests that await a service. Only a server runs them.</summary>
    /// <remarks>Unlike the other requests, these aren't <see cref="IModuleRequest"/>s, so the bot can't send them.</remarks>
    public abstract class AsyncRequest : RequestBase
    {
        public override bool allowOfflineExecution => false;

        protected abstract Task Process(T module);

        public sealed override Task Perform()
        {
            AssertMayPerform();
            return Process(ModuleToChange);
        }
    }

    /// <summary>
    /// The base class of requests that await a service and return a <typeparamref name="TResult"/>. Only a server runs
    /// them.
    /// </summary>
    public abstract class AsyncRequest<TResult> : RequestBase<TResult>, IModuleRequest where TResult : Response
    {
        public override bool allowOfflineExecution => false;

        protected abstract Task Process(T module, TResult response);

        public sealed override async Task Perform()
        {
            AssertMayPerform();
            var module = ModuleToChange;
            var response = New<TResult>.Create();
            // Unlike for a request that the client predicts, handlers can add data that only the server has. The request may overwrite it.
            foreach (var handler in Profile.current!.Extenders<IResponseHandler<TResult>>())
                handler.PerformRequest(response);
            response.ResponsePreProcess();
            await Process(module, response);
            response.ResponsePostProcess();
            KeepResponse(response);
        }

        /// <summary>Sends an event to the modules that observe it. Each module is awaited before the next is called.</summary>
        protected static Task DispatchServerAsyncEvent<E>(E data) where E : IAsyncServerEvent =>
            Profile.current!.DispatchAsyncServerEvent(data);

        Task IModuleRequest.RequestPerform() => Perform();
    }
}
