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
    /// <summary>What the client's connection knows about the request. Null on a server.</summary>
    IRequesClientData? _clientContext;

    IRequesClientData? IRequestBaseInternals.ClientContext
    {
        get => _clientContext;
        set => _clientContext = value;
    }

    // The request's message contains the following three names. The server finds the class by its module and name.

    /// <summary>The part of the server that runs the request. "SL" is the shared logic.</summary>
    public virtual string service => "SL";

    /// <summary>The name of the module that the request belongs to, which is the class around the request.</summary>
    public virtual string? module => GetType().DeclaringType?.Name;

    public virtual string name => GetType().Name;

    /// <summary>Whether the client may predict the request. If so, <see cref="Perform"/> must not wait for anything.</summary>
    public virtual bool allowOfflineExecution => true;

    /// <summary>Refuses the request by throwing an exception, so that its changes aren't kept.</summary>
    /// <param name="message">The reason.</param>
    /// <param name="id">Tells readers of the calling code which record is meant. Has no effect.</param>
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
        var performed = allowOfflineExecution ? Perform() : null;
        if (performed is not { IsCompleted: true })
            throw new InvalidOperationException($"Request {module}.{name} can't be predicted, because only the server can run it");
        performed.GetAwaiter().GetResult(); // Throws the exception with which the request has failed.
        // The client has chosen this id for the new state of the profile. The server uses the same one.
        Profile.current!.hash = request.PostHash;
    }

    /// <summary>Returns a module of the current profile, for changing it.</summary>
    /// <exception cref="InvalidOperationException">A client runs the request, but not as a prediction.</exception>
    protected TModule GetModuleToChange<TModule>() where TModule : Module
    {
        // Only requests that were created by a client have a context.
        if (_clientContext is { executedOffline: false })
            Profile.AssertServer();
        return Profile.current!.GetModule<TModule>(readOnly: false)!;
    }
}
