namespace Corvane.Contracts;

// Each profile has two ids: the ProfileId, a text that the game chooses, and the InnerId, a number that the service gives to the profile. In requests,
// InnerId is usually a bool: if it is true, the text in ProfileId is this number.
// The game ignores the descriptions of profiles.

/// <summary>Creates a profile that the given sign-in tokens can open.</summary>
public sealed class CreateProfileRequest
{
    /// <summary>The id of the new profile.</summary>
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

public sealed class GetProfileByProfileIdRequest
{
    public string? ProfileId { get; set; }

    /// <summary>Whether <see cref="ProfileId"/> contains the profile's number.</summary>
    public bool InnerId { get; set; }

    /// <summary>Whether the response should list the tokens that can open the profile.</summary>
    public bool WithTokens { get; set; }
}

/// <summary>The profile that was found. If there is none, <see cref="ProfileId"/> is null.</summary>
public sealed class GetProfileByProfileIdResponse
{
    public string? ProfileId { get; set; }
    public long InnerId { get; set; }
    public string? Description { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class GetProfileByTokenRequest
{
    public string? Token { get; set; }
    public AuthPlatform Type { get; set; }

    /// <summary>Whether the response should list all tokens that can open the profile.</summary>
    public bool WithTokens { get; set; }
}

public sealed class GetProfilesByTokensRequest
{
    public List<GetProfileByTokenRequest>? Tokens { get; set; }
}

/// <summary>A profile that a token can open. For a token without profiles, the service returns one response without a <see cref="ProfileId"/>.</summary>
public sealed class GetProfileByTokenResponse
{
    public long? InnerId { get; set; }
    public string? ProfileId { get; set; }
    public string? Description { get; set; }

    /// <summary>The type of the requested <see cref="Token"/>.</summary>
    public AuthPlatform Type { get; set; }

    public string? Token { get; set; }

    /// <summary>All tokens that can open the profile, if the request asked for them.</summary>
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

/// <summary>The linked profile. The game ignores this response, so only the service defines which tokens it lists.</summary>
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

/// <summary>The profile from which the tokens were removed. The game ignores this response, so only the service defines which tokens it lists.</summary>
public sealed class ProfileUnlinkResponse
{
    public long InnerId { get; set; }
    public string? ProfileId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

// The game never sends the following requests. They are part of the service's contract, and only the service defines their details.

/// <summary>Changes the data of a profile. Unlike in other requests, <see cref="InnerId"/> is the profile's number itself.</summary>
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

public sealed class GetProfilesByProfileIdsRequest
{
    public List<GetProfileByProfileIdRequest>? Ids { get; set; }

    /// <summary>Whether the <see cref="Ids"/> are numbers. Each of them also has such a flag.</summary>
    public bool InnerId { get; set; }
}

/// <summary>The same as <see cref="GetProfileByTokenRequest"/>, but with the type of the token as text.</summary>
public sealed class GetProfileByTokenNodeRequest
{
    public string? Token { get; set; }
    public string? Type { get; set; }
    public bool WithTokens { get; set; }
}

/// <summary>The same as <see cref="GetProfilesByTokensRequest"/>, but with the types of the tokens as text.</summary>
public sealed class GetProfilesByTokensNodeRequest
{
    public List<GetProfileByTokenNodeRequest>? Tokens { get; set; }
}
