using Corvane.Network;

namespace Corvane.Services;

/// <summary>Lets the service that knows which advertisement brought a player know the player. Only released games do, and only where a key is set.</summary>
public static class AppsFlyerWrapper
{
    static bool s_initDone;

    /// <summary>The service's name for this installation, which purchases carry. Null until it was started.</summary>
    public static string? AppsFlyer { get; private set; }

    /// <summary>None on this platform.</summary>
    public static IAttributionService? Service { get; set; }

    static bool IsRelease => AppInformation.BuildType == BuildType.Release;

    /// <summary>Once in a process: who is named first stays, also when another player logs in.</summary>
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
