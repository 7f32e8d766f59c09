using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Corvane;

/// <summary>
/// An action of the player or a call to the server. The client predicts it on its own profile if it can; the server
/// runs it on the real one. Client code awaits it. An object is used once.
/// </summary>
[SharedSerializable(SharedSerializableMode.Public), MapSubTypes(typeof(RequestBase))]
public abstract class RequestBase : INotifyCompletion, IRequestBaseInternals
{
    /// <summary>The name under which messages address the shared logic.</summary>
    const string Service = "SL";

    List<Action> _continuation = [];
    bool _needServerApprove;

    public RequestState state { get; private set; }

    /// <summary>What ended the request, if it failed.</summary>
    public Exception? error { get; private set; }

    IRequesClientData? IRequestBaseInternals.ClientContext { get; set; }

    public virtual string name => GetType().Name;

    /// <summary>The module that the request belongs to: the class around it.</summary>
    public virtual string? module => GetType().DeclaringType?.Name;

    public virtual string service => Service;

    /// <summary>The client may run the request itself instead of waiting for the server.</summary>
    public virtual bool allowOfflineExecution => true;

    /// <summary>Awaiting goes on: after the prediction, or only after the server's answer if that was asked for.</summary>
    public virtual bool IsCompleted =>
        state >= RequestState.Approved || (state == RequestState.Completed && !_needServerApprove);

    /// <summary>Runs the request against the current profile.</summary>
    public virtual Task Perform() =>
        Task.FromException(new NotSupportedException("This request cannot be handled by the shared logic"));

    /// <summary>Refuses the request: nothing that it did is kept. The ids tell the reader of the code what is meant.</summary>
    [DoesNotReturn]
    public static void Fail(string message, ItemId id = ItemId.None, FileId fileId = FileId.None) =>
        throw new AssertionException(message);

    public void SetState(RequestState value) => state = value;

    public void RequireServerApprove() => _needServerApprove = true;

    public virtual void OnCompleted(Action callback) => _continuation.Add(callback);

    /// <summary>Runs the request on the client's own profile.</summary>
    public virtual void PerformOffline(SharedMessage request, SharedMessage reply)
    {
        Profile.AssertClient();
        if (!allowOfflineExecution || Perform() is not { IsCompleted: true } performed)
            throw new InvalidOperationException($"Request {module}.{name} waits for something, so it cannot run offline");
        performed.GetAwaiter().GetResult();
        Profile.current!.hash = request.PostHash;
    }

    /// <summary>Completes the request with an answer, predicted or the server's.</summary>
    public virtual void Success(Profile? profile, SharedMessage reply)
    {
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

    /// <summary>Calls those who wait. One that fails doesn't keep the others waiting.</summary>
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

    /// <summary>On the client a request runs only as a prediction, which the connection brackets.</summary>
    protected void AssertMayPerform()
    {
        if (((IRequestBaseInternals)this).ClientContext != null && !ExecutedOffline)
            Profile.AssertServer();
    }

    bool ExecutedOffline => ((IRequestBaseInternals)this).ClientContext is { executedOffline: true };
}
