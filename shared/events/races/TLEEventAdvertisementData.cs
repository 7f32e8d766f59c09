using Corvane.Modules;

namespace Corvane;

/// <summary>A rewarded video that lets the player continue a lost game of an event.</summary>
public abstract class TLEEventAdvertisementData : AdvertisementDataBase
{
    public override Type ProgressType => typeof(TLEEventAdvertisementProgress);

    /// <summary>Always false, because a lost race or puzzle can't be continued after the program was restarted.</summary>
    public override bool CanGiveLater => false;
}

public class TLEEventAdvertisementProgress : AdvertisementProgress<TLEEventAdvertisementData>
{
    /// <param name="rewardParams">The id of the event's record.</param>
    /// <param name="details">Further data for analytics.</param>
    public override void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details)
    {
        if (rewardParams.GetRaw() is int id and not 0)
            Promotions.Instance.GetTimedEventProgress<TLEEventPromoProgress>(GameData.As<TLEEventData>((ItemId)id, throwOnNotFound: true))
                .AdvertisementSkipFail(details);
    }
}
