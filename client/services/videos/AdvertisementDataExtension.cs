using Corvane.Modules;

namespace Corvane.Services;

/// <summary>Whether a video may be offered.</summary>
public static class AdvertisementDataExtension
{
    /// <summary>It could be shown now.</summary>
    public static bool CanShow(this AdvertisementDataBase? data) =>
        IronSourceHandler.Instance.IsRewardedAvailable && data.CanGetReward() && IronSourceHandler.HasAvailableMemory;

    /// <summary>Its reward waits, even if no video can be shown now.</summary>
    public static bool CanGetReward(this AdvertisementDataBase? data) =>
        IronSourceHandler.IsEnabled && data != null && Advertisement.InstanceReadonly.IsAvailable(data);

    /// <summary>When its next reward comes, as far as that is known.</summary>
    public static Timestamp NextRewardTime(this AdvertisementDataBase? data) =>
        data != null && Advertisement.InstanceReadonly.GetProgress(data) is { NextAvailableTime: { Passed: false } next } ? next : Timestamp.Maximum;
}
