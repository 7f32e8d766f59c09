using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Information about the player's device and its operating system.</summary>
public static partial class DeviceUtils
{
    /// <summary>The identifier by which the server finds the player's profile. Anybody who knows it can log in as this player, so never log it.</summary>
    public static string UDID => App.Platform.Device.Id;

    public static string DeviceName => $"{App.Platform.Device.Name} ({App.Platform.Device.Model})";

    /// <summary>The difference between local time and UTC in whole hours, as profiles store it. Half hours are cut off.</summary>
    public static int TimezoneOffset => (int)TimeZoneInfo.Local.GetUtcOffset(Now).TotalHours;

    /// <summary>The local time on the device's clock, which the player can change. The game itself uses <see cref="GameTime"/>.</summary>
    public static DateTime Now => DateTime.Now;

    /// <summary>The free storage space for the game's files, in bytes.</summary>
    public static ulong AvailableSpace => (ulong)App.Platform.Device.FreeStorage;

    /// <summary>Whether the game may also use unencrypted connections. True only on Android 7 and older, which don't support current encryption.</summary>
    public static bool UseFallbackUnsecured => OperatingSystem.IsAndroid() && GetAndroidVersion(RuntimeInformation.OSDescription) < 8;

    /// <summary>Returns the main version number from a text such as <c>Android OS 8.1.0 / API-27</c>, or <paramref name="def"/> if it contains none.</summary>
    public static int GetAndroidVersion(string system, int def = int.MaxValue)
    {
        string version = VersionBeforeSlash().Match(system).Groups[1].Value;
        string major = version.Split('.')[0].Trim();
        return int.TryParse(major, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : def;
    }

    /// <summary>Reports that this platform has no advertising id. The callback gets the id, whether the player allows its use, and an error message.</summary>
    public static void RequestAdvertisingInfo(Action<string, bool, string> callback) => callback("", false, "This platform has no advertising id");

    /// <summary>Quits the game normally, like closing its window. Called when the player has confirmed that.</summary>
    public static void ForceExit()
    {
        Log.Info("DeviceUtils: ForceExit");
        App.Quit();
    }

    // In the example of GetAndroidVersion, the group is "8.1.0 ". \W stands for dots and spaces, but also accepts other punctuation.
    [GeneratedRegex(@" ([\d\W]+)/")]
    private static partial Regex VersionBeforeSlash();
}
