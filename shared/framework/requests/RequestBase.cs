using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Corvane;

/// <summary>An action of the player, or a call to the server. The client can predict the result; the server decides.</summary>
/// <remarks>
/// <para>Client code sends a request by awaiting it: the client's extension method <c>GetAwaiter</c> sends the request and returns it as its own
/// awaiter. Each instance can be sent only once. Its <see cref="state"/> then changes as follows:</para>
/// <list type="number">
/// <item>InQueue and Running: the connection sends the request.</item>
/// <item>Completed (<see cref="Success"/>): there is a response. If the client can run the request on its own profile with
/// <see cref="PerformOffline"/>, this is a prediction, and the code that awaits the request continues at once.</item>
/// <item>Approved (<see cref="SetServerApprove"/>): the server has responded or confirmed the prediction.</item>
/// </list>
/// <para>Error (<see cref="Failure"/>) can replace each of these states.</para>
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public), MapSubTypes(typeof(RequestBase))]
public abstract class RequestBase : INotifyCompletion, IRequestBaseInternals
{
    /// <summary>The service name in the route of request messages.</summary>
    const string Service = "SL";

    /// <summary>The continuations of the code that awaits the request.</summary>
    List<Action> _continuation = [];

    bool _needServerApprove;

    /// <summary>What the client's connection knows about the request. Null on a server.</summary>
    IRequesClientData? _clientContext;

    public RequestState state { get; private set; }

    /// <summary>The exception that made the request fail, or null.</summary>
    public Exception? error { get; private set; }

    IRequesClientData? IRequestBaseInternals.ClientContext
    {
        get => _clientContext;
        set => _clientContext = value;
    }

    public virtual string name => GetType().Name;

    /// <summary>The name of the module that the request belongs to, which is the class around the request.</summary>
    public virtual string? module => GetType().DeclaringType?.Name;

    public virtual string service => Service;

    /// <summary>Whether the client may predict the request instead of waiting for the server.</summary>
    public virtual bool allowOfflineExecution => true;

    /// <summary>
    /// Whether code that awaits the request can continue. It waits for the prediction or, if
    /// <see cref="RequireServerApprove"/> was called, for the server's response.
    /// </summary>
    public virtual bool IsCompleted =>
        state is RequestState.Approved or RequestState.Error || (state == RequestState.Completed && !_needServerApprove);

    /// <summary>Runs the request on the current profile.</summary>
    public virtual Task Perform() =>
        Task.FromException(new NotSupportedException("This request cannot be handled by the shared logic"));

    /// <summary>Refuses the request by throwing an exception, so that its changes aren't kept.</summary>
    /// <param name="message">The reason.</param>
    /// <param name="id">Tells readers of the calling code which record is meant. Has no effect, because messages already name the record.</param>
    /// <param name="fileId">Like <paramref name="id"/>, for an element of the record.</param>
    [DoesNotReturn]
    public static void Fail(string message, ItemId id = ItemId.None, FileId fileId = FileId.None) =>
        throw new AssertionException(message);

    /// <summary>Sets the state without continuing the code that awaits the request.</summary>
    public void SetState(RequestState value) => state = value;

    /// <summary>Makes the code that awaits the request wait for the server, even if the client can predict the result.</summary>
    public void RequireServerApprove() => _needServerApprove = true;

    /// <summary>Adds a callback for the next call of <see cref="NotifyCompletion"/>.</summary>
    public virtual void OnCompleted(Action callback) => _continuation.Add(callback);

    /// <summary>Runs the request on the client's own profile, as a prediction.</summary>
    /// <param name="request">The message with which the request is sent to the server.</param>
    /// <param name="reply">The predicted reply. Requests with a response add it here.</param>
    public virtual void PerformOffline(SharedMessage request, SharedMessage reply)
    {
        Profile.AssertClient();
        if (!allowOfflineExecution || Perform() is not { IsCompleted: true } performed)
            throw new InvalidOperationException($"Request {module}.{name} can't be predicted, because only the server can run it");
        performed.GetAwaiter().GetResult();
        Profile.current!.hash = request.PostHash;
    }

    /// <summary>Completes the request with a response, either predicted or from the server.</summary>
    /// <param name="profile">The client's profile. Null if the connection has none. Overrides need it to read the response.</param>
    /// <param name="reply">The reply, with the changes to the profile.</param>
    public virtual void Success(Profile? profile, SharedMessage reply)
    {
        // A prediction has already changed the client's profile.
        if (reply.ProfileData != null && !ExecutedOffline && Profile.current != null)
            Profile.clientProfile.ApplyClientPatch(reply.ProfileData);
        state = RequestState.Completed;
        if (IsCompleted)
            NotifyCompletion();
    }

    public void Failure(Exception exception)
    {
        error = exception;
        state = RequestState.Error;
        NotifyCompletion();
    }

    public void SetServerApprove()
    {
        state = RequestState.Approved;
        NotifyCompletion();
    }

    /// <summary>
    /// Continues the code that awaits the request. If one continuation throws, the exception is logged and the others
    /// still run.
    /// </summary>
    public void NotifyCompletion()
    {
        var callbacks = _continuation;
        _continuation = [];
        foreach (var callback in callbacks)
        {
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                Logger.Current.LogException(exception);
            }
        }
    }

    public void ThrowOnError()
    {
        if (error != null)
            ExceptionDispatchInfo.Throw(error);
    }

    public void GetResult() => ThrowOnError();

    /// <summary>Throws if a client runs the request, unless this is a prediction.</summary>
    protected void AssertMayPerform()
    {
        if (_clientContext != null && !ExecutedOffline)
            Profile.AssertServer();
    }

    /// <summary>Whether the client has predicted the request or is predicting it now.</summary>
    bool ExecutedOffline => _clientContext is { executedOffline: true };
}
