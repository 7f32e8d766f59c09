namespace Corvane.Services;

// What analytics events contain about the device.
public static partial class Analytics
{
    /// <summary>The ID by which advertisers recognise the device. Null or empty if it has none.</summary>
    public static string? advertisingId { get; set; }

    /// <summary>Whether the device is online, as a name that the analytics service knows. The first name stands for any kind of connection.</summary>
    public static string InternetReachability => App.Platform.Device.IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";

    /// <summary>Stores the advertising ID. If the player has already logged in, also sends it to the server. Otherwise, the login sends it.</summary>
    /// <param name="id">The ID, or an empty string if there is none. After the login, an empty string isn't sent, because the server ignores it.</param>
    /// <param name="isTrackingEnabled">Whether the player allows advertisers to use the ID. Only logged: the ID is stored in either case.</param>
    /// <param name="error">The reason why there is no ID. Only logged.</param>
    public static void OnAdvertisingIdRecieved(string id, bool isTrackingEnabled, string error)
    {
        Log.Info($"OnAdvertisingIdRecieved: {id} {(isTrackingEnabled ? "trackingenabled" : "")}; {error}");
        advertisingId = id;
        if (id != "" && Profile.current != null && Status.InstanceReadonly.advertisingId != id)
            new Status.UpdateAdvertisingId { advId = id }.Run();
    }
}
