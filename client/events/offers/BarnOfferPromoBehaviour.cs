namespace Corvane.Events;

/// <summary>An offer of the materials that enlarge the barn.</summary>
public sealed class BarnOfferPromoBehaviour(BankBarnOfferPromoData data) : HidingOfferPromoBehaviour(data)
{
    protected override Action? Subscribe() => base.Subscribe() + EventManager.Instance.AddHandler<GameSceneSeasonPass.Finished>(season =>
    {
        // Without the extra barn space of the season, the player may need the offer again.
        if (season.storagePerkReceived)
            ShowAgain();
    });

    /// <summary>Reports nothing, because the bank marks this offer as new only when the barn is full: see <see cref="ViewedOffers"/>.</summary>
    protected override void ReportNew() { }
}
