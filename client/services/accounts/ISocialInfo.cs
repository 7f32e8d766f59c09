namespace Corvane.Services;

/// <summary>An account with another service that the player is signed in to.</summary>
public interface ISocialInfo
{
    /// <summary>The service's own id of the account. The server links it to the player's town.</summary>
    string UserId { get; }
}
