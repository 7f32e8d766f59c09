using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>What the client asks of the device.</summary>
public static partial class DeviceUtils
{
    const int OldestSecureAndroid = 8;

    /// <summary>By it the player's profile is found again, so whoever knows it can log in as them. Never log it.</summary>
    public static string UDID => App.Platform.Device.Id;

    public static string DeviceName => $"{App.Platform.Device.Name} ({App.Platform.Device.Model})";

    /// <summary>Whole hours, towards zero.</summary>
    public static int TimezoneOffset => (int)TimeZoneInfo.Local.GetUtcOffset(Now).TotalHours;

    public static DateTime Now => DateTime.Now;

    /// <summary>Bytes left for the game's files.</summary>
    public static ulong AvailableSpace => (ulong)App.Platform.Device.FreeStorage;

    /// <summary>Old Android can't speak the encryption of today.</summary>
    public static bool UseFallbackUnsecured => OperatingSystem.IsAndroid() && GetAndroidVersion(RuntimeInformation.OSDescription) < OldestSecureAndroid;

    /// <summary>The first number of a text such as <c>Android OS 8.1.0 / API-27</c>.</summary>
    public static int GetAndroidVersion(string system, int def = int.MaxValue)
    {
        string version = AndroidVersion().Match(system).Groups[1].Value.Split('.')[0];
        return int.TryParse(version, NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out int major) ? major : def;
    }

    /// <summary>The callback gets the advertising id, whether the player allows its use, and why there is none. Here there never is one.</summary>
    public static void RequestAdvertisingInfo(Action<string, bool, string> callback) => callback("", false, "This platform has no advertising id");

    public static void ForceExit()
    {
        Log.Info("DeviceUtils: ForceExit");
        App.Quit();
    }

    [GeneratedRegex(@" ([\d\W^ ]+)\/", RegexOptions.IgnoreCase)]
    private static partial Regex AndroidVersion();
}
