namespace Corvane.Contracts;

// The requests that manage sign-in tokens, and the responses to them. They are part of the service's contract, but the game never sends them: it only links
// tokens to profiles. So only the service defines the details, such as the response for a token that doesn't exist.
//
// Token is the text of a token, and unique only together with its Type. TokenId is a number that the service gives to the token.

/// <summary>A profile that a token can open.</summary>
public sealed class ProfileInfo
{
    /// <summary>The number that the service has given to the profile.</summary>
    public long InnerId { get; set; }

    public string? ProfileId { get; set; }
    public string? Description { get; set; }
}

public sealed class CreateTokenRequest
{
    public string? Token { get; set; }
    public AuthPlatform Type { get; set; }
    public string? Description { get; set; }
}

public sealed class CreateTokenResponse
{
    public long TokenId { get; set; }
    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }
    public string? Description { get; set; }
}

public sealed class GetTokenByIdRequest
{
    public long TokenId { get; set; }

    /// <summary>Whether the response should list the profiles that the token can open.</summary>
    public bool WithProfiles { get; set; }
}

public sealed class GetTokenRequest
{
    public string? Token { get; set; }
    public AuthPlatform? Type { get; set; }

    /// <inheritdoc cref="GetTokenByIdRequest.WithProfiles"/>
    public bool WithProfiles { get; set; }
}

/// <summary>The same as <see cref="GetTokenRequest"/>, but with the type of the token as text.</summary>
public sealed class GetTokenNodeRequest
{
    public string? Token { get; set; }
    public string? Type { get; set; }

    /// <inheritdoc cref="GetTokenByIdRequest.WithProfiles"/>
    public bool WithProfiles { get; set; }
}

public sealed class GetTokenResponse
{
    public long TokenId { get; set; }
    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }
    public string? Description { get; set; }
    public List<ProfileInfo>? Profiles { get; set; }
}

public sealed class GetTokensByIdsRequest
{
    public List<GetTokenByIdRequest>? Ids { get; set; }
}

public sealed class GetTokensRequest
{
    public List<GetTokenRequest>? Tokens { get; set; }
}

/// <summary>The same as <see cref="GetTokensRequest"/>, but with the types of the tokens as text.</summary>
public sealed class GetTokensNodeRequest
{
    public List<GetTokenNodeRequest>? Tokens { get; set; }
}

/// <summary>Changes the description of a token.</summary>
public sealed class UpdateTokenRequest
{
    public long TokenId { get; set; }
    public string? Description { get; set; }
}

public sealed class UpdateTokenResponse
{
    public long TokenId { get; set; }
    public string? Description { get; set; }
}

public sealed class DeleteTokenRequest
{
    public long TokenId { get; set; }
}

public sealed class DeleteTokenResponse
{
    public long TokenId { get; set; }
}
