namespace Corvane;

/// <summary>Whom the first message of a connection belongs to.</summary>
public sealed class AuthorizationData
{
    public string? PlayerId;
    public StringVersion? Version;
    public SharedMessage? ResponseMessage;
}
