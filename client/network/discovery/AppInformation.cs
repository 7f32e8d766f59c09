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
    public static BuildType BuildType => AppVersion.IsRelease ? BuildType.Release : BuildType.Dev;

    /// <summary>Those who play it have the developers' console, and may read what it is all called there.</summary>
    public static bool IsForDevelopers => BuildType == BuildType.Dev && AppVersion.App.IsCheats;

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

    public static bool HasApplicationPage => AppVersion.App.StorePage != "";

    /// <summary>Where players get the newest version, and tell others what they think of the game.</summary>
    public static void OpenApplicationPage() => App.Platform.OpenLink(AppVersion.App.StorePage);
}
