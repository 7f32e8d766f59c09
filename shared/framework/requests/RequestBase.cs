using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>An action of the player, or a call to the server. The server runs it and decides the result, which the client can predict.</summary>
/// <remarks>
/// <para>Most requests derive from the classes <c>Request</c> and <c>AsyncRequest</c> of <see cref="Module{T}"/>. Client code sends a request by awaiting
/// it. RequestBase.Awaiting.cs contains the states that it then goes through.</para>
/// <para>To predict a request, the client runs it on its own profile without waiting for the server. Some names call this "offline".</para>
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public), MapSubTypes(typeof(RequestBase))]
public abstract partial class RequestBase : IRequestBaseInternals
{
    /// <summary>The service name in the route of request messages.</summary>
    const string Service = "SL";

    /// <summary>What the client's connection knows about the request. Null on a server.</summary>
    IRequesClientData? _clientContext;

    IRequesClientData? IRequestBaseInternals.ClientContext
    {
        get => _clientContext;
        set => _clientContext = value;
    }

    public virtual string name => GetType().Name;

    /// <summary>The name of the module that the request belongs to, which is the class around the request.</summary>
    public virtual string? module => GetType().DeclaringType?.Name;

    public virtual string service => Service;

    /// <summary>Whether the client may predict the request.</summary>
    public virtual bool allowOfflineExecution => true;

    /// <summary>Whether the client has predicted the request or is predicting it now.</summary>
    bool IsPredicted => _clientContext is { executedOffline: true };

    /// <summary>Refuses the request by throwing an exception, so that its changes aren't kept.</summary>
    /// <param name="message">The reason.</param>
    /// <param name="id">Tells readers of the calling code which record is meant. Has no effect, because messages already name the record.</param>
    /// <param name="fileId">Like <paramref name="id"/>, for an element of the record.</param>
    [DoesNotReturn]
    public static void Fail(string message, ItemId id = ItemId.None, FileId fileId = FileId.None) =>
        throw new AssertionException(message);

    /// <summary>Runs the request on the current profile.</summary>
    public virtual Task Perform() =>
        Task.FromException(new NotSupportedException("This request cannot be handled by the shared logic"));

    /// <summary>Runs the request on the client's own profile, as a prediction.</summary>
    /// <param name="request">The message with which the request is sent to the server.</param>
    /// <param name="reply">The predicted reply. Requests with a response add it here.</param>
    public virtual void PerformOffline(SharedMessage request, SharedMessage reply)
    {
        Profile.AssertClient();
        if (!allowOfflineExecution || Perform() is not { IsCompleted: true } performed)
            throw new InvalidOperationException($"Request {module}.{name} can't be predicted, because only the server can run it");
        performed.GetAwaiter().GetResult(); // Throws the exception with which the request has failed.
        Profile.current!.hash = request.PostHash;
    }

    /// <summary>Throws if a client runs the request, unless this is a prediction.</summary>
    protected void AssertMayPerform()
    {
        if (_clientContext != null && !IsPredicted)
            Profile.AssertServer();
    }
}
