using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress with the rewarded video that ends a ship's journey.</summary>
public sealed class CargoportAdvertisementProgress : AdvertisementProgress<CargoportAdvertisementData>
{
    /// <summary>Ends the journey of the ship for which the player watched the video.</summary>
    /// <param name="rewardParams">The index of the ship.</param>
    /// <param name="details">Details for analytics.</param>
    public override void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details)
    {
        if (rewardParams.GetRaw() is int shipId && Cargoport.Instance.ships?.At(shipId) is { } ship)
            Cargoport.SpeedupShip(ship);
        var info = new TransactionInfo(TransactionSource.AdsReceivingAward, dataId, showCount, details.ToString());
        AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();
    }
}
