namespace Corvane.Services;

/// <summary>The door to rewarded videos. There are none on desktops, so whatever one could pay for is only offered for its price.</summary>
public static class IronSourceHandler
{
    /// <summary>A video could be shown now.</summary>
    public static bool CanShow(this AdvertisementDataBase data) => false;

    /// <param name="data">What the video pays for.</param>
    /// <param name="rewardParams">What the server needs to know of it.</param>
    /// <returns>Whether the player saw it to its end and has the reward.</returns>
    public static Task<bool> ShowRewarded(AdvertisementDataBase data, object rewardParams) => Task.FromResult(false);
}
