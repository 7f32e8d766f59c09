namespace Corvane.Services;

/// <summary>The account with which the player is signed in to another service.</summary>
public interface ISocialInfo
{
    /// <summary>The ID that the service uses for the account. The server links this ID to the player's town.</summary>
    string UserId { get; }
}
