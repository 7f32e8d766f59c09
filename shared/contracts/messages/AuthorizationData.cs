namespace Corvane;

/// <summary>The player who has sent the first message of a connection.</summary>
public sealed class AuthorizationData
{
    public string? PlayerId;
    public StringVersion? Version;
    public SharedMessage? ResponseMessage;
}
