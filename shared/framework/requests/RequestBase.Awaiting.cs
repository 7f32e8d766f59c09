using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Corvane;

// Client code sends a request by awaiting it: the client's extension method GetAwaiter sends the request and returns it as its own awaiter. Each instance
// can be sent only once. The client's connection then changes its state:
// 1. InQueue and Running (SetState): the connection sends the request.
// 2. Completed (Success): there is a response. If the client could predict it, this happens at once.
// 3. Approved (SetServerApprove): the server has responded, or has confirmed the prediction.
// Error (Failure) can replace each of these states.
public abstract partial class RequestBase : INotifyCompletion
{
    /// <summary>The continuations of the code that awaits the request.</summary>
    List<Action> _continuation = [];

    bool _needServerApprove;

    public RequestState state { get; private set; }

    /// <summary>The exception that made the request fail, or null.</summary>
    public Exception? error { get; private set; }

    /// <summary>Whether code that awaits the request can continue. A prediction is enough, unless <see cref="RequireServerApprove"/> was called.</summary>
    public virtual bool IsCompleted =>
        state is RequestState.Approved or RequestState.Error || (state == RequestState.Completed && !_needServerApprove);

    /// <summary>Makes the code that awaits the request wait for the server, even if the client can predict the result.</summary>
    public void RequireServerApprove() => _needServerApprove = true;

    /// <summary>Adds a callback for the next call of <see cref="NotifyCompletion"/>.</summary>
    public virtual void OnCompleted(Action callback) => _continuation.Add(callback);

    public void GetResult() => ThrowOnError();

    public void ThrowOnError()
    {
        if (error != null)
            ExceptionDispatchInfo.Throw(error);
    }

    /// <summary>Sets the state while the request is being sent. Unlike the following methods, doesn't continue the code that awaits the request.</summary>
    public void SetState(RequestState value) => state = value;

    /// <summary>Completes the request with its first response: the prediction or, if there is none, that of the server.</summary>
    /// <param name="profile">The client's profile. Null if the connection has none. Overrides pass the response to its extenders.</param>
    /// <param name="reply">The reply, with the changes to the profile.</param>
    public virtual void Success(Profile? profile, SharedMessage reply)
    {
        // A prediction has already changed the client's profile.
        bool isPredicted = _clientContext is { executedOffline: true };
        if (reply.ProfileData != null && !isPredicted && Profile.current != null)
            Profile.clientProfile.ApplyClientPatch(reply.ProfileData);
        state = RequestState.Completed;
        if (IsCompleted)
            NotifyCompletion();
    }

    public void SetServerApprove()
    {
        state = RequestState.Approved;
        NotifyCompletion();
    }

    public void Failure(Exception exception)
    {
        error = exception;
        state = RequestState.Error;
        NotifyCompletion();
    }

    /// <summary>Continues the code that awaits the request. If one continuation throws, the exception is logged and the others still run.</summary>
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
}
