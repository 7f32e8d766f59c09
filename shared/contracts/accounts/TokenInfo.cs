namespace Corvane.Contracts;

/// <summary>A token with which a player can sign in, such as the id of a device.</summary>
public sealed class TokenInfo
{
    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }

    /// <summary>The number that the service has given to the token. Null if the game has created this object.</summary>
    public long? TokenId { get; set; }

    public string? Description { get; set; }

    /// <summary>Returns whether both tokens belong to the same account or device.</summary>
    public bool IsSameAs(TokenInfo other) => Type == other.Type && Token == other.Token;
}
