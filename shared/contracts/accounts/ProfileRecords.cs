namespace Corvane.Contracts;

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

/// <summary>Requests a profile by its id or, if <see cref="InnerId"/> is true, by the player's number.</summary>
public sealed class GetProfileByProfileIdRequest
{
    public string? ProfileId { get; set; }
    public bool InnerId { get; set; }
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
    public bool InnerId { get; set; }
}

public sealed class GetProfileByTokenRequest
{
    public string? Token { get; set; }
    public AuthPlatform Type { get; set; }
    public bool WithTokens { get; set; }
}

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

public sealed class ProfileLinkRequest
{
    public string? ProfileId { get; set; }
    public bool InnerId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class ProfileLinkResponse
{
    public long InnerId { get; set; }
    public string? ProfileId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class ProfileUnlinkRequest
{
    public string? ProfileId { get; set; }
    public bool InnerId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}

public sealed class ProfileUnlinkResponse
{
    public long InnerId { get; set; }
    public string? ProfileId { get; set; }
    public List<TokenInfo>? Tokens { get; set; }
}
