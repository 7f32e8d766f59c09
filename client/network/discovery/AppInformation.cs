namespace Corvane.Network;

public enum BuildType
{
    Dev = 0,
    Release = 1,
    Staging = 2,
}

/// <summary>Facts about the running build.</summary>
public static class AppInformation
{
    /// <summary>Names the game in stores.</summary>
    public const string StoreId = "corvane";

    public static BuildType BuildType => AppVersion.IsRelease ? BuildType.Release : BuildType.Dev;

    /// <summary>Folder of the asset bundles made for this platform; empty where there are none.</summary>
    public static string BundlesPlatform =>
        OperatingSystem.IsAndroid() ? "Android" : OperatingSystem.IsIOS() || OperatingSystem.IsMacOS() || OperatingSystem.IsTvOS() ? "iOS" : "";

    /// <summary>The language to begin with: that of the device, if the game speaks it.</summary>
    public static string? GetDefaultLocaleISOCode()
    {
        var configs = GlobalConfigs.Instance;
        string language = App.Platform.Device.Language;
        return (configs.locales.FirstOrDefault(locale => locale.HasSystemLanguage(language)) ?? configs.defaultLocale)?.isoCode;
    }

    /// <summary>Where the player gets the newest version.</summary>
    public static void OpenApplicationPage() => DeviceUtils.OpenAppStore(StoreId);
}
