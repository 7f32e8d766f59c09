using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Events;

/// <summary>Sells a pack of an item for diamonds or other items that the player has. Like its base class, calls the item a life, whatever it is.</summary>
public sealed class ItemUIOfferState : BaseItemUIState
{
    static readonly Lkey NotEnough = "Not enough";

    readonly CostList _costList;
    Data _data = null!;

    public ItemUIOfferState(string? foodFor) : base(Tone.Plum, foodFor) => _costList = new(BuyButton, 56);

    public override void SetData(LifeUIStateData data)
    {
        _data = (Data)data;
        IconArea.Show(_data.LifeData.icon.GetSprite() ?? _data.Item.GetIconSprite());
        Count = _data.LifeData.amount;
        ShowCost();
    }

    public override void ShowCost() => _costList.SetData(_data.LifeData.cost);

    protected override async Task OnBuyLifeClick()
    {
        var offer = _data.LifeData;
        ItemStack[] bought = [_data.Item.WithAmount(offer.amount)];
        var request = new Inventory.Buy { stacks = bought, location = _data.Location };
        // An item for an event can be bought only until the event ends, which Promo.Send checks.
        var payment = _data.Promo?.Send(request, offer.cost) ?? UserGlobal.SendRequestIfEnough(offer.cost, request, location: null);
        bool hasPaid = await payment;
        if (!hasPaid)
        {
            // The player didn't want to buy what was missing, or the event has ended.
            _data.Screen.CloseWithResult(new(NotEnough, []));
            return;
        }
        _data.OnLifeBoughtCallback?.Invoke(offer.amount);
        await ShowRewards(bought);
        _data.Screen.CloseWithResult(new(error: null, bought));
    }

    public sealed record Data(
        ItemShopScreen Screen, ItemStack Item, ItemStockExchange.Offer LifeData, LocationType Location, Action<int>? OnLifeBoughtCallback = null)
        : LifeUIStateData(Screen)
    {
        public override ItemUIStateType StateType => ItemUIStateType.Offer;

        public override BaseItemUIState CreateView(string? foodFor) => new ItemUIOfferState(foodFor);
    }
}
