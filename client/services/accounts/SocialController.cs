using Corvane.Network;

namespace Corvane.Services;

/// <summary>The services whose accounts can open the player's town. Where there are none, nothing in the game speaks of accounts.</summary>
public static class SocialController
{
    /// <summary>In the order in which they are asked.</summary>
    static readonly SocialType[] Types = [SocialType.Facebook, SocialType.GooglePlayGameServices];

    static readonly PerRun<Dictionary<SocialType, SocialPlatform>> Platforms = new(() => [], Dispose);

    /// <summary>There is at least one.</summary>
    public static bool HasPlatforms => Platforms.Value.Count > 0;

    /// <summary>Once for each start of the game, before the login.</summary>
    public static void Init()
    {
        foreach (var type in Types)
            if (CreatePlatform(type) is { } platform)
            {
                Platforms.Value.Add(type, platform);
                platform.Init().Forget();
            }
        EventManager.Instance.AddHandler<GameConnection.AuthComplete>(OnAuthComplete);
    }

    /// <summary>Null where the service can't be reached from this device.</summary>
    public static SocialPlatform? GetPlatform(SocialType type) => Platforms.Value.GetValueOrDefault(type);

    /// <summary>One whose account opens another town than this.</summary>
    public static SocialPlatform? FirstPlatformWithConflict() => Platforms.Value.Values.FirstOrDefault(platform => platform.HasConflict);

    /// <inheritdoc cref="GetPlatform"/>
    static SocialPlatform? CreatePlatform(SocialType type) => type switch
    {
        _ when SocialPlatformStub.Enabled => new SocialPlatformStub(type),
        SocialType.Facebook => FacebookPlatform.Service is { } service ? new FacebookPlatform(service) : null,
        SocialType.GooglePlayGameServices => GooglePlayGameServicesPlatform.Service is { } service ? new GooglePlayGameServicesPlatform(service) : null,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>The server tells which accounts open this town. Later logins of the same run bring nothing new.</summary>
    static void OnAuthComplete(GameConnection.AuthComplete login)
    {
        EventManager.Instance.RemoveHandler<GameConnection.AuthComplete>(OnAuthComplete);
        var tokens = new Dictionary<SocialType, string?>();
        foreach (var social in login.response.socials ?? [])
            if (!tokens.TryAdd(social.type, social.token))
                Log.Error($"Token with same type already exist. Type: {social.type} Token: {Secrets.Mask(social.token)}");
        foreach (var (type, platform) in Platforms.Value)
        {
            if (tokens.TryGetValue(type, out string? token))
                platform.SetToken(token);
            platform.CheckMissingLink();
        }
    }

    static void Dispose(Dictionary<SocialType, SocialPlatform> platforms)
    {
        foreach (var platform in platforms.Values)
            platform.Dispose();
    }
}
