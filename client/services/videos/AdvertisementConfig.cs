namespace Corvane.Services;

/// <summary>By which a video service knows the game. <c>content/singletons/AdvertisementConfig.json</c> sets it; services without keys leave it empty.</summary>
public sealed class AdvertisementConfig : ScriptableSingleton<AdvertisementConfig>
{
    public string androidAppId = "", iOSAppId = "";
}
