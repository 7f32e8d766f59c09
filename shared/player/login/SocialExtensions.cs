using Corvane.Contracts;

namespace Corvane;

/// <summary>Converts between social networks and the account types of the accounts service.</summary>
public static class SocialExtensions
{
    /// <summary>Returns the social network of an account type, or null if there is none. Apple accounts have the type Gamecenter.</summary>
    public static SocialType? GetSocialType(this AuthPlatform type) => type switch
    {
        AuthPlatform.Googleplay => SocialType.GooglePlayGameServices,
        AuthPlatform.Facebook => SocialType.Facebook,
        AuthPlatform.Gamecenter => SocialType.AppleId,
        _ => null,
    };

    public static AuthPlatform GetTokenType(this SocialType type) => type switch
    {
        SocialType.Facebook => AuthPlatform.Facebook,
        SocialType.AppleId => AuthPlatform.Gamecenter,
        SocialType.GooglePlayGameServices => AuthPlatform.Googleplay,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    public static IEnumerable<SocialToken> GetSocialTokens(this IEnumerable<TokenInfo> tokens) =>
        from token in tokens
        let type = token.Type.GetSocialType()
        where type != null
        select new SocialToken { type = type.Value, token = token.Token };
}
