using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A shop that offers all ways to get one item, such as lives for a game. Each way has a card.</summary>
/// <remarks>Subclasses place the <see cref="Cards"/> in their window, and call <see cref="SetupInternal"/> each time that they open.</remarks>
public abstract class ItemShopScreen : UIScreen<PurchaseResult?>
{
    readonly SimpleList<ItemUIView, LifeUIStateData> _lifesList;

    /// <param name="foodFor">If the item is food, the icon of what the player gets for eating it, such as energy. Otherwise null.</param>
    protected ItemShopScreen(string? foodFor = null)
    {
        _lifesList = new(() => new ItemUIView { FoodFor = foodFor }) { container = Cards };
        SubscribeWhenActive(ShowCosts).To<Inventory>();
    }

    /// <summary>The cards that are shown now.</summary>
    public IEnumerable<ItemUIView> Rows => _lifesList.Elements;

    /// <summary>The row or grid that contains the cards. Subclasses must create it in an initializer, because the base constructor needs it.</summary>
    protected abstract UIComponent Cards { get; }

    /// <summary>Returns the card of the item that is free at regular intervals. Tutorials point at it. Fails if the shop has no such card.</summary>
    public ItemUIView GetFreeItem() => Rows.First(card => card.StateType == ItemUIStateType.Free);

    /// <summary>Sets the screen's result without closing the screen, because the player can get more.</summary>
    public void SetResult(PurchaseResult result) => SetResultInternal(result);

    /// <summary>Returns all ways to get the item, in the order of their cards. Those that aren't available now get no card.</summary>
    protected abstract IEnumerable<LifeUIStateData> GetLifesList();

    /// <summary>Shows a card for each way to get the item.</summary>
    protected void SetupInternal() => _lifesList.SetData(GetLifesList().Where(way => way.CanShowState));

    /// <summary>Sets the screen's result. The first successful one stays until the screen opens again, even if a later purchase fails.</summary>
    protected override void SetResultInternal(PurchaseResult? result)
    {
        bool hasSucceeded = GetResult() is { HasError: false };
        if (!hasSucceeded)
            base.SetResultInternal(result);
    }

    /// <summary>Updates the prices, which show whether the player can pay them.</summary>
    void ShowCosts()
    {
        foreach (var card in Rows)
            card.CurrentState?.ShowCost();
    }
}
