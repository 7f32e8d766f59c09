namespace Corvane.Contracts;

/// <summary>A token with which a player can sign in, such as the id of a device.</summary>
public sealed class TokenInfo
{
    public AuthPlatform Type { get; set; }
    public string? Token { get; set; }
    public long? TokenId { get; set; }
    public string? Description { get; set; }

    /// <summary>Returns whether both tokens belong to the same account or device.</summary>
    public bool IsSameAs(TokenInfo other) => Type == other.Type && Token == other.Token;
}

public sealed class ProfileInfo
{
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
    public bool WithProfiles { get; set; }
}

public sealed class GetTokenRequest
{
    public string? Token { get; set; }
    public AuthPlatform? Type { get; set; }
    public bool WithProfiles { get; set; }
}

public sealed class GetTokenNodeRequest
{
    public string? Token { get; set; }
    public string? Type { get; set; }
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

public sealed class GetTokensNodeRequest
{
    public List<GetTokenNodeRequest>? Tokens { get; set; }
}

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
