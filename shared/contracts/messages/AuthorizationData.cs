namespace Corvane;

/// <summary>The result of a login request. Tells the host which player's profile to load.</summary>
public sealed class AuthorizationData
{
    public string? PlayerId;
    public StringVersion? Version;
    public SharedMessage? ResponseMessage;
}
