namespace Corvane;

/// <summary>What a message addresses.</summary>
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

    /// <summary>The shared-logic package that the sender runs; "-" for read-only commands.</summary>
    public string VersionId { get; }

    public string Service { get; }

    /// <summary>The class around the request class.</summary>
    public string? Module { get; }

    /// <summary>The class of the request or command.</summary>
    public string? Method { get; }
}
