namespace Corvane;

/// <summary>The address of a message: the request or command that it contains.</summary>
public sealed class MessageRoute
{
    public MessageRoute(string versionId, string service, string? module, string? method)
    {
        if (string.IsNullOrWhiteSpace(versionId))
            throw new ArgumentNullException(nameof(versionId), "The game version is missed.");
        if (string.IsNullOrWhiteSpace(service))
            throw new ArgumentNullException(nameof(service), "The first SharedMessage route part is missed.");
        VersionId = versionId;
        Service = service;
        Module = module;
        Method = method;
    }

    /// <summary>The id of the server's shared-logic package, or "-" for read-only commands.</summary>
    public string VersionId { get; }

    /// <summary>The part of the server that handles the message: "SL" for requests, "Auth" for logins, "ReadonlyCommand" for read-only commands.</summary>
    public string Service { get; }

    /// <summary>The name of the request's module: the class in which the class of the request is nested. Null for read-only commands.</summary>
    public string? Module { get; }

    /// <summary>The name of the request's class. For a read-only command, it includes the outer class, as in <c>Status.ReadProfileInfo</c>.</summary>
    public string? Method { get; }
}
