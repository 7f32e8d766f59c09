namespace Corvane.Contracts;

// The requests to the accounts service about profiles, and the responses to them: see IIdProfile and IIdToken. A profile is a player's saved game. Players open
// it with sign-in tokens: the id of a device, or an account in a social network.
//
// Each profile has two ids: a text that the game chooses, and a number that the service gives to the profile. Players see the number as their short id. In most
// requests, a bool called InnerId says which of the two is in ProfileId. In responses, InnerId is the number itself.
//
// The game ignores the descriptions of profiles.

/// <summary>Creates a profile that the given tokens can open.</summary>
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

    /// <summary>The number that the service has given to the profile.</summary>
    public long InnerId { get; set; }

    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>Finds a profile by one of its ids.</summary>
public sealed class GetProfileByProfileIdRequest
{
    public string? ProfileId { get; set; }

    /// <summary>Whether <see cref="ProfileId"/> contains the number that the service has given to the profile, and not the id from the game.</summary>
    public bool InnerId { get; set; }

    /// <summary>Whether the response should list the tokens that can open the profile.</summary>
    public bool WithTokens { get; set; }
}

/// <summary>The profile that was found. If there is none, <see cref="ProfileId"/> is null.</summary>
public sealed class GetProfileByProfileIdResponse
{
    public string? ProfileId { get; set; }

    /// <inheritdoc cref="CreateProfileResponse.InnerId"/>
    public long InnerId { get; set; }

    public string? Description { get; set; }

    /// <summary>All tokens that can open the profile, if the request asked for them.</summary>
    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>Finds the profiles that a token can open. The response is an array of <see cref="GetProfileByTokenResponse"/>.</summary>
public sealed class GetProfileByTokenRequest
{
    /// <summary>The text of the token, such as the id of a device. It is unique only together with <see cref="Type"/>.</summary>
    public string? Token { get; set; }

    public AuthPlatform Type { get; set; }

    /// <summary>Whether the response should list all tokens that can open the profile.</summary>
    public bool WithTokens { get; set; }
}

/// <summary>Finds the profiles that any of the tokens can open. The response is an array of <see cref="GetProfileByTokenResponse"/>.</summary>
public sealed class GetProfilesByTokensRequest
{
    public List<GetProfileByTokenRequest>? Tokens { get; set; }
}

/// <summary>A profile that one of the requested tokens can open.</summary>
/// <remarks>The service also returns one response for each token that opens no profile. It contains only <see cref="Type"/> and <see cref="Token"/>.</remarks>
public sealed class GetProfileByTokenResponse
{
    /// <summary>The number that the service has given to the profile. Null if the token opens no profile.</summary>
    public long? InnerId { get; set; }

    /// <summary>The id that the game has given to the profile. Null if the token opens no profile.</summary>
    public string? ProfileId { get; set; }

    public string? Description { get; set; }

    /// <summary>The type of <see cref="Token"/>.</summary>
    public AuthPlatform Type { get; set; }

    /// <summary>The token from the request to which this response belongs.</summary>
    public string? Token { get; set; }

    /// <inheritdoc cref="GetProfileByProfileIdResponse.Tokens"/>
    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>The base class of requests that change which tokens can open a profile.</summary>
public abstract class ProfileTokensRequest
{
    public string? ProfileId { get; set; }

    /// <inheritdoc cref="GetProfileByProfileIdRequest.InnerId"/>
    public bool InnerId { get; set; }

    /// <summary>The tokens to link or to unlink.</summary>
    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>The changed profile. The game ignores this response, so only the service defines which tokens it lists.</summary>
public abstract class ProfileTokensResponse
{
    /// <inheritdoc cref="CreateProfileResponse.InnerId"/>
    public long InnerId { get; set; }

    public string? ProfileId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

/// <summary>Links tokens to a profile, so that they can also open it.</summary>
public sealed class ProfileLinkRequest : ProfileTokensRequest;

public sealed class ProfileLinkResponse : ProfileTokensResponse;

/// <summary>Unlinks tokens from a profile, so that they can't open it any more.</summary>
public sealed class ProfileUnlinkRequest : ProfileTokensRequest;

public sealed class ProfileUnlinkResponse : ProfileTokensResponse;

// The game never sends the following requests. They are part of the service's contract, and only the service defines their details.

/// <summary>Changes the data of a profile.</summary>
public sealed class UpdateProfileRequest
{
    public string? ProfileId { get; set; }

    /// <summary>The number that the service has given to the profile. Unlike in other requests, this isn't a bool.</summary>
    public long? InnerId { get; set; }

    public string? Description { get; set; }
}

public sealed class UpdateProfileResponse
{
    public string? ProfileId { get; set; }

    /// <inheritdoc cref="CreateProfileResponse.InnerId"/>
    public long InnerId { get; set; }

    public string? Description { get; set; }
}

/// <summary>Finds several profiles. The response is an array of <see cref="GetProfileByProfileIdResponse"/>.</summary>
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
