namespace Corvane.Services;

/// <summary>What the device tells the statistics service.</summary>
public static class Analytics
{
    /// <summary>Null where the device has no such id.</summary>
    public static string? advertisingId { get; set; }

    /// <summary>The first start since an update.</summary>
    public static bool IsNewVersion => false;

    /// <summary>In the words that the statistics service knows.</summary>
    public static string InternetReachability => App.Platform.Device.IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";
}
