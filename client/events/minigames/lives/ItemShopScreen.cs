using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A shop for one item, such as lives for a game. Each offer has a card, for example a pack that costs diamonds, or a rewarded video.</summary>
/// <remarks>Subclasses call <see cref="SetupInternal"/> each time that they open. In names, a life is the item, even if it is something else.</remarks>
public abstract class ItemShopScreen : UIScreen<PurchaseResult?>
{
    protected ItemShopScreen() => SubscribeWhenActive(ShowCosts).To<Inventory>();

    public IEnumerable<ItemUIView> Cards => LifesList.Elements;

    /// <summary>The row or grid for the cards. Subclasses place it in their window.</summary>
    protected abstract UIComponent CardContainer { get; }

    SimpleList<ItemUIView, LifeUIStateData> LifesList => field ??= new(() => new()) { container = CardContainer };

    /// <summary>Returns the card of the item that is free at regular intervals. Tutorials point at it. Fails if the shop has no such card.</summary>
    public ItemUIView GetFreeItem() => Cards.First(card => card.StateType == ItemUIStateType.Free);

    public virtual ItemPicture CreatePicture() => new ItemCardPicture();

    /// <summary>Sets the screen's result without closing the screen, because the player can get more.</summary>
    public void SetResult(PurchaseResult result) => SetResultInternal(result);

    /// <summary>Returns all offers, in the order of their cards. Those that aren't available now get no card.</summary>
    protected abstract IEnumerable<LifeUIStateData> GetLifesList();

    /// <summary>Shows the cards of all available offers.</summary>
    protected void SetupInternal() => LifesList.SetData(GetLifesList().Where(offer => offer.CanShowState));

    /// <summary>Sets the screen's result. A success is never replaced, because callers only ask whether the player has got something.</summary>
    protected override void SetResultInternal(PurchaseResult? result)
    {
        bool hasSucceeded = GetResult() is { HasError: false };
        if (!hasSucceeded)
            base.SetResultInternal(result);
    }

    /// <summary>Updates the prices, which show whether the player can pay them.</summary>
    void ShowCosts()
    {
        foreach (var card in Cards)
            card.CurrentState?.ShowCost();
    }
}
