using Corvane.Network;

namespace Corvane.Services;

/// <summary>Manages the services whose accounts players can link to their town. If the platform supports none, the game doesn't mention accounts.</summary>
public static class SocialController
{
    /// <summary>All services that the game can use. If several accounts are linked to other towns, the player is asked about them in this order.</summary>
    static readonly SocialType[] Types = [SocialType.Facebook, SocialType.GooglePlayGameServices];

    static readonly PerRun<Dictionary<SocialType, SocialPlatform>> Platforms = new(() => [], Dispose);

    /// <summary>Whether this platform supports at least one service.</summary>
    public static bool HasPlatforms => Platforms.Value.Count > 0;

    /// <summary>Connects to the services. Called at each start of the game, before the login.</summary>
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

    /// <summary>Returns a service, or null if this platform doesn't support it.</summary>
    public static SocialPlatform? GetPlatform(SocialType type) => Platforms.Value.GetValueOrDefault(type);

    /// <summary>Returns a service whose account is linked to another town, or null if there is none.</summary>
    public static SocialPlatform? FirstPlatformWithConflict() => Platforms.Value.Values.FirstOrDefault(platform => platform.HasConflict);

    static SocialPlatform? CreatePlatform(SocialType type) => type switch
    {
        _ when SocialPlatformStub.Enabled => new SocialPlatformStub(type),
        SocialType.Facebook => FacebookPlatform.Service is { } service ? new FacebookPlatform(service) : null,
        SocialType.GooglePlayGameServices => GooglePlayGameServicesPlatform.Service is { } service ? new GooglePlayGameServicesPlatform(service) : null,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>Tells the services which accounts the server has linked to this town. Only called for the first login of a run.</summary>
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
