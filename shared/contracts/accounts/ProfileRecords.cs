namespace Corvane.Contracts;

// Each profile has two ids: the ProfileId, a text, and the InnerId, a number that the service has given to the profile. In requests, the InnerId is
// a bool instead: if it is true, the ProfileId contains the number, as text.

/// <summary>Creates a profile that the given sign-in tokens can open.</summary>
public sealed class CreateProfileRequest
{
    public string? ProfileId { get; set; }
    public string? Description { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class CreateProfileResponse
{
    public string? ProfileId { get; set; }
    public string? Description { get; set; }
    public long InnerId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class UpdateProfileRequest
{
    public string? ProfileId { get; set; }
    public long? InnerId { get; set; }
    public string? Description { get; set; }
}

public sealed class UpdateProfileResponse
{
    public string? ProfileId { get; set; }
    public long InnerId { get; set; }
    public string? Description { get; set; }
}

public sealed class GetProfileByProfileIdRequest
{
    public string? ProfileId { get; set; }

    /// <summary>Whether <see cref="ProfileId"/> contains the profile's number.</summary>
    public bool InnerId { get; set; }

    /// <summary>Whether the response should list the tokens that can open the profile.</summary>
    public bool WithTokens { get; set; }
}

public sealed class GetProfileByProfileIdResponse
{
    public string? ProfileId { get; set; }
    public long InnerId { get; set; }
    public string? Description { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class GetProfilesByProfileIdsRequest
{
    public List<GetProfileByProfileIdRequest>? Ids { get; set; }

    /// <inheritdoc cref="GetProfileByProfileIdRequest.InnerId"/>
    public bool InnerId { get; set; }
}

public sealed class GetProfileByTokenRequest
{
    public string? Token { get; set; }
    public AuthPlatform Type { get; set; }

    /// <summary>Whether the response should list all tokens that can open the profile.</summary>
    public bool WithTokens { get; set; }
}

/// <summary>The same as <see cref="GetProfileByTokenRequest"/>, but with the type of the token as text. The game never uses it.</summary>
public sealed class GetProfileByTokenNodeRequest
{
    public string? Token { get; set; }
    public string? Type { get; set; }
    public bool WithTokens { get; set; }
}

public sealed class GetProfilesByTokensRequest
{
    public List<GetProfileByTokenRequest>? Tokens { get; set; }
}

/// <summary>The same as <see cref="GetProfilesByTokensRequest"/>, but with the types of the tokens as text. The game never uses it.</summary>
public sealed class GetProfilesByTokensNodeRequest
{
    public List<GetProfileByTokenNodeRequest>? Tokens { get; set; }
}

/// <summary>A profile that a token can open. For a token without profiles, the service returns one response without a <see cref="ProfileId"/>.</summary>
public sealed class GetProfileByTokenResponse
{
    public long? InnerId { get; set; }
    public string? ProfileId { get; set; }
    public string? Description { get; set; }
    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>Allows further tokens to open a profile.</summary>
public sealed class ProfileLinkRequest
{
    public string? ProfileId { get; set; }

    /// <inheritdoc cref="GetProfileByProfileIdRequest.InnerId"/>
    public bool InnerId { get; set; }

    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class ProfileLinkResponse
{
    public long InnerId { get; set; }
    public string? ProfileId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>Removes tokens from a profile, so that they can't open it any more.</summary>
public sealed class ProfileUnlinkRequest
{
    public string? ProfileId { get; set; }

    /// <inheritdoc cref="GetProfileByProfileIdRequest.InnerId"/>
    public bool InnerId { get; set; }

    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class ProfileUnlinkResponse
{
    public long InnerId { get; set; }
    public string? ProfileId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}
