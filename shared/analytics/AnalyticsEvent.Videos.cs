using System.Globalization;
using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

// Analytics events about rewarded videos.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event for an attempt to watch a video, with its result.</summary>
    public static AnalyticsEvent AdsViewWindow(AdvertisementDataBase video, AdvResultType result, MemoryInfo memory)
    {
        var view = Video(DetailType.AdsViewWindow, video)
            .AddData("result", result)
            .AddData("position", JsonSerializer.Serialize(Advertisement.InstanceReadonly.PlacementInfos))
            .AddData("details", Serialization.SerializeToString(memory));
        return result == AdvResultType.Start ? view.AddViews() : view;
    }

    /// <summary>Creates the analytics event with the advertising revenue of a video.</summary>
    /// <param name="video">The placement of the video.</param>
    /// <param name="details">All data from the video service.</param>
    /// <param name="revenue">The revenue, or null if the video service hasn't returned it.</param>
    public static AnalyticsEvent AdsGetRevenue(AdvertisementDataBase video, string details, double? revenue) =>
        Video(DetailType.AdsGetRevenue, video).AddViews().AddData("details", details).AddData("amount", revenue).AddRewards(video);

    /// <summary>Creates the analytics event to send when the player sees an offer to watch a video.</summary>
    public static AnalyticsEvent AdsPlacementShown(AdvertisementDataBase video) => Video(DetailType.AdsPlacementShown, video).AddRewards(video);

    static AnalyticsEvent Video(DetailType detail, AdvertisementDataBase video) =>
        Create(detail).AddData("source", video.placement).AddData("item_id", video.itemId);

    /// <summary>Adds the number of videos that the player has watched today.</summary>
    AnalyticsEvent AddViews() => AddData("source_extra", Advertisement.InstanceReadonly.TodayShowedCount.ToString(CultureInfo.InvariantCulture));

    AnalyticsEvent AddRewards(AdvertisementDataBase video) => AddData("items", video.GetRewardData()?.Rewards, AnalyticsItemStack.Type.Amount);
}
