namespace Corvane.Services;

/// <summary>The game's IDs at the video service. <c>content/singletons/AdvertisementConfig.json</c> sets them. Empty if the service needs none.</summary>
public sealed class AdvertisementConfig : ScriptableSingleton<AdvertisementConfig>
{
    public string androidAppId = "", iOSAppId = "";
}
