namespace Corvane.Services;

/// <summary>Checks whether the player can be offered a rewarded video.</summary>
public static class AdvertisementDataExtension
{
    public static bool CanShow(this AdvertisementDataBase? data) =>
        IronSourceHandler.Instance.IsRewardedAvailable && data.CanGetReward() && IronSourceHandler.HasAvailableMemory;

    /// <summary>Returns whether the player may get the reward now. Unlike <see cref="CanShow"/>, doesn't check whether a video is available.</summary>
    public static bool CanGetReward(this AdvertisementDataBase? data) =>
        IronSourceHandler.IsEnabled && data != null && Advertisement.InstanceReadonly.IsAvailable(data);

    /// <summary>Returns when the reward becomes available again, or <see cref="Timestamp.Maximum"/> if the player doesn't have to wait.</summary>
    public static Timestamp NextRewardTime(this AdvertisementDataBase? data) =>
        data != null && Advertisement.InstanceReadonly.GetProgress(data) is { NextAvailableTime: { Passed: false } next } ? next : Timestamp.Maximum;
}
