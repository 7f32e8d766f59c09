namespace Corvane.Contracts;

// The requests that manage sign-in tokens, and the responses to them: see IIdToken. They are part of the service's contract, but the game never sends them,
// because it only links tokens to profiles. So only the service defines the details, such as the response for a token that doesn't exist.
//
// A token is what a player signs in with, such as the id of a device. Its text is unique only together with its type. The service also gives it a number.
// In requests whose names contain "Node", the type is a text instead of an AuthPlatform.

/// <summary>A profile that a token can open.</summary>
public sealed class ProfileInfo
{
    /// <summary>The number that the service has given to the profile.</summary>
    public long InnerId { get; set; }

    /// <summary>The id that the game has given to the profile.</summary>
    public string? ProfileId { get; set; }

    public string? Description { get; set; }
}

/// <summary>Creates a token. A <see cref="ProfileLinkRequest"/> can then allow it to open a profile.</summary>
public sealed class CreateTokenRequest
{
    /// <summary>The text of the token, such as the id of a device.</summary>
    public string? Token { get; set; }

    public AuthPlatform Type { get; set; }
    public string? Description { get; set; }
}

/// <summary>The new token.</summary>
public sealed class CreateTokenResponse
{
    /// <summary>The number that the service has given to the token.</summary>
    public long TokenId { get; set; }

    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }
    public string? Description { get; set; }
}

/// <summary>Finds a token by its number. The response is a <see cref="GetTokenResponse"/>.</summary>
public sealed class GetTokenByIdRequest
{
    public long TokenId { get; set; }

    /// <summary>Whether the response should list the profiles that the token can open.</summary>
    public bool WithProfiles { get; set; }
}

/// <summary>Finds a token by its text and type. The response is a <see cref="GetTokenResponse"/>.</summary>
public sealed class GetTokenRequest
{
    public string? Token { get; set; }

    /// <summary>The type of the token. Only the service defines what it returns if this is null.</summary>
    public AuthPlatform? Type { get; set; }

    /// <inheritdoc cref="GetTokenByIdRequest.WithProfiles"/>
    public bool WithProfiles { get; set; }
}

/// <summary>The same as <see cref="GetTokenRequest"/>, but with the type as text. Can only be sent as a part of <see cref="GetTokensNodeRequest"/>.</summary>
public sealed class GetTokenNodeRequest
{
    public string? Token { get; set; }
    public string? Type { get; set; }

    /// <inheritdoc cref="GetTokenByIdRequest.WithProfiles"/>
    public bool WithProfiles { get; set; }
}

/// <summary>A token that was found.</summary>
public sealed class GetTokenResponse
{
    public long TokenId { get; set; }
    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }
    public string? Description { get; set; }

    /// <summary>The profiles that the token can open, if the request asked for them.</summary>
    public List<ProfileInfo>? Profiles { get; set; }
}

// The following three requests find several tokens at once. The response is an array of GetTokenResponse.

public sealed class GetTokensByIdsRequest
{
    public List<GetTokenByIdRequest>? Ids { get; set; }
}

public sealed class GetTokensRequest
{
    public List<GetTokenRequest>? Tokens { get; set; }
}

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

/// <summary>The changed token.</summary>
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
