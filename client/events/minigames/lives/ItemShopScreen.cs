using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A shop that offers all ways to get one item, such as lives for a game. Each way has a card.</summary>
/// <remarks>Subclasses decide what to offer, and place the cards in their window. The shop can stay open after the player has got something.</remarks>
public abstract class ItemShopScreen : UIScreen<PurchaseResult?>
{
    readonly SimpleList<ItemUIView, LifeUIStateData> _lifesList;

    /// <summary>Whether the player has got something since the shop was opened. The screen then keeps that result.</summary>
    bool _hasResult;

    /// <param name="lifesList">The list of the cards, still empty. Its container must be added to the subclass's window.</param>
    protected ItemShopScreen(SimpleList<ItemUIView, LifeUIStateData> lifesList)
    {
        _lifesList = lifesList;
        SubscribeWhenActive(ShowCosts).To<Inventory>();
    }

    public IEnumerable<ItemUIView> Rows => _lifesList.Elements;
    protected UIComponent Cards => _lifesList.container;

    /// <summary>Returns the card of the item that is free at regular intervals. Tutorials point at it. Fails if the shop has no such card.</summary>
    public ItemUIView GetFreeItem() => Rows.First(row => row.StateType == ItemUIStateType.Free);

    /// <summary>Sets the screen's result without closing the screen, because the player can get more.</summary>
    public void SetResult(PurchaseResult result) => SetResultInternal(result);

    /// <summary>Returns all ways to get the item, in the order of their cards. Those that aren't available now get no card.</summary>
    protected abstract IEnumerable<LifeUIStateData> GetLifesList();

    /// <summary>Creates the cards. Subclasses call this when they know what to sell.</summary>
    protected void SetupInternal() => _lifesList.SetData(GetLifesList().Where(row => row.CanShowState));

    /// <summary>Stores the result, unless the player has already got something. A failed purchase is replaced by the next result.</summary>
    protected override void SetResultInternal(PurchaseResult? result)
    {
        if (_hasResult)
            return;
        _hasResult = result is { HasError: false };
        base.SetResultInternal(result);
    }

    protected override void OnOpening() => _hasResult = false;

    void ShowCosts()
    {
        foreach (var row in Rows)
            row.CurrentState?.ShowCost();
    }
}
