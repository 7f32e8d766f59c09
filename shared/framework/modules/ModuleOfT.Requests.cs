namespace Corvane;

// The base classes of requests that client and server run in the same way, so that the client can predict them.
// ModuleOfT.AsyncRequest.cs and ModuleOfT.AsyncRequestOfT.cs contain those that only a server can run.
public abstract partial class Module<T>
{
    /// <summary>A request that the bot of <c>tools/simbot</c> can run.</summary>
    public interface IModuleRequest
    {
        /// <summary>Runs the request immediately on the current profile, without a connection.</summary>
        Task RequestPerform() => ((RequestBase)this).Perform();
    }

    /// <summary>The base class of requests that change the module. The public fields of a request are its arguments.</summary>
    public abstract class Request : RequestBase, IModuleRequest
    {
        /// <summary>Checks the arguments and changes the module. Calls <see cref="RequestBase.Fail"/> to refuse the request.</summary>
        protected abstract void Process(T module);

        public sealed override Task Perform()
        {
            Process(GetModuleToChange<T>());
            return Task.CompletedTask;
        }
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
        /// <summary>Like <see cref="Request.Process"/>. Also fills the response.</summary>
        protected abstract void Process(T module, TResult response);

        public sealed override Task Perform()
        {
            var module = GetModuleToChange<T>();
            CreateResponse(response => Process(module, response));
            return Task.CompletedTask;
        }
    }
}
