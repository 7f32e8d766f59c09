namespace Corvane.Events;

/// <summary>An offer that is hidden while the player has no use for it. This depends on the inventory, for example on the golden pass.</summary>
public abstract class HidingOfferPromoBehaviour(BankOfferPromoData data) : BankOfferPromoBehaviour(data)
{
    /// <summary>Raises <see cref="PromoBehaviour.Changed"/> when the offer is hidden or shown again, until the returned action is called.</summary>
    protected override Action? Subscribe()
    {
        bool wasHidden = Progress!.Hidden;
        return Inventory.Follow(() =>
        {
            if (Progress is not { } progress || progress.Hidden == wasHidden)
                return;
            wasHidden = progress.Hidden;
            EventManager.Instance.Dispatch(new Changed());
        });
    }
}
