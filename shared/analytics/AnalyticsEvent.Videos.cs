using System.Globalization;
using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

// Rewarded videos.
public sealed partial class AnalyticsEvent
{
    /// <summary>The player wished to watch a video.</summary>
    public static AnalyticsEvent AdsViewWindow(AdvertisementDataBase video, AdvResultType result, MemoryInfo memory)
    {
        var view = Video(DetailType.AdsViewWindow, video)
            .AddData("result", result)
            .AddData("position", JsonSerializer.Serialize(Advertisement.InstanceReadonly.PlacementInfos))
            .AddData("details", Serialization.SerializeToString(memory));
        return result == AdvResultType.Start ? view.AddViews() : view;
    }

    /// <summary>The video service has told what a video earned.</summary>
    /// <param name="video">Where it was shown.</param>
    /// <param name="details">All that the service said.</param>
    /// <param name="revenue">None when it didn't say.</param>
    public static AnalyticsEvent AdsGetRevenue(AdvertisementDataBase video, string details, double? revenue) =>
        Video(DetailType.AdsGetRevenue, video).AddViews().AddData("details", details).AddData("amount", revenue).AddRewards(video);

    /// <summary>The player sees that a video may be watched.</summary>
    public static AnalyticsEvent AdsPlacementShown(AdvertisementDataBase video) => Video(DetailType.AdsPlacementShown, video).AddRewards(video);

    static AnalyticsEvent Video(DetailType detail, AdvertisementDataBase video) =>
        Create(detail).AddData("source", video.placement).AddData("item_id", video.itemId);

    /// <summary>How many videos were watched today.</summary>
    AnalyticsEvent AddViews() => AddData("source_extra", Advertisement.InstanceReadonly.TodayShowedCount.ToString(CultureInfo.InvariantCulture));

    AnalyticsEvent AddRewards(AdvertisementDataBase video) => AddData("items", video.GetRewardData()?.Rewards, AnalyticsItemStack.Type.Amount);
}
