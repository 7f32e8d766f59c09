using Corvane.Modules;

namespace Corvane;

/// <summary>Progress with the video that speeds up a ship.</summary>
public sealed class CargoportAdvertisementProgress : AdvertisementProgress<CargoportAdvertisementData>
{
    /// <param name="rewardParams">The ship's place.</param>
    /// <param name="details">For analytics.</param>
    public override void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details)
    {
        if (rewardParams.GetRaw() is int shipId && Cargoport.Instance.ships?.At(shipId) is { } ship)
            Cargoport.SpeedupShip(ship);
        var info = new TransactionInfo(TransactionSource.AdsReceivingAward, dataId, showCount, details.ToString());
        AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();
    }
}
