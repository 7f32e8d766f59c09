namespace Corvane.Network;

public enum BuildType
{
    Dev = 0,
    Release = 1,
    Staging = 2,
}

public static class AppInformation
{
    public static BuildType BuildType => AppVersion.IsRelease ? BuildType.Release : BuildType.Dev;

    /// <summary>Whether the build is for developers. It then contains the developers' console, and may show internal names.</summary>
    public static bool IsForDevelopers => BuildType == BuildType.Dev && AppVersion.App.IsCheats;

    /// <summary>The folder of the asset bundles for this platform, or empty if there are none.</summary>
    public static string BundlesPlatform =>
        OperatingSystem.IsAndroid() ? "Android" : OperatingSystem.IsIOS() || OperatingSystem.IsMacOS() || OperatingSystem.IsTvOS() ? "iOS" : "";

    /// <summary>Returns the code of the device's language if the game supports it. Otherwise returns the code of the default language.</summary>
    public static string? GetDefaultLocaleISOCode()
    {
        var configs = GlobalConfigs.Instance;
        string language = App.Platform.Device.Language;
        return (configs.locales.FirstOrDefault(locale => locale.HasSystemLanguage(language)) ?? configs.defaultLocale)?.isoCode;
    }

    public static bool HasApplicationPage => AppVersion.App.StorePage != "";

    /// <summary>Opens the game's page in the store, where players can update and rate the game.</summary>
    public static void OpenApplicationPage() => App.Platform.OpenLink(AppVersion.App.StorePage);
}
