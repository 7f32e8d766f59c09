using Corvane.Network;

namespace Corvane.Services;

/// <summary>Connects the game to the attribution service, which knows the advertisement that led to the installation.</summary>
/// <remarks>Only active in release builds with a key.</remarks>
public static class AppsFlyerWrapper
{
    static bool s_initDone;

    /// <summary>The service's ID of this installation, which is sent with each purchase. Null until the service has started.</summary>
    public static string? AppsFlyer { get; private set; }

    /// <summary>The connection to the service, or null if this platform has none.</summary>
    public static IAttributionService? Service { get; set; }

    static bool IsRelease => AppInformation.BuildType == BuildType.Release;

    /// <summary>Starts the service with the ID of the player. Further calls do nothing, even if another player has logged in.</summary>
    public static void Init(string profileId)
    {
        var settings = AppVersion.App.Attribution;
        if (s_initDone || !IsRelease || settings.Key == "" || Service is not { } service)
            return;
        service.SetCustomerUserId(profileId);
        service.SetDebugMode(true);
        service.Initialize(settings.Key, settings.StoreId);
        service.Start();
        AppsFlyer = service.GetInstallId();
        Log.Info($"AppsFlyerID: {AppsFlyer}");
        s_initDone = true;
    }
}
