using Corvane.Modules;

namespace Corvane;

/// <summary>A video that continues a lost game of an event.</summary>
public abstract class TLEEventAdvertisementData : AdvertisementDataBase
{
    public override Type ProgressType => typeof(TLEEventAdvertisementProgress);

    /// <summary>Whoever leaves has lost.</summary>
    public override bool CanGiveLater => false;
}

/// <summary>Progress with such a video.</summary>
public class TLEEventAdvertisementProgress : AdvertisementProgress<TLEEventAdvertisementData>
{
    /// <param name="rewardParams">The event.</param>
    /// <param name="details">For analytics.</param>
    public override void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details)
    {
        if (rewardParams.GetRaw() is int id and not 0)
            Promotions.Instance.GetTimedEventProgress<TLEEventPromoProgress>(GameData.As<TLEEventData>((ItemId)id, throwOnNotFound: true))
                .AdvertisementSkipFail(details);
    }
}
