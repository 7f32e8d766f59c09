using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Events;

/// <summary>Sells a pack for diamonds or other items that the player has.</summary>
public sealed class ItemUIOfferState : BaseItemUIState
{
    static readonly Lkey NotEnough = "Not enough";

    readonly CostList _costList;
    Data _data = null!;

    public ItemUIOfferState() : base(Tone.Plum) => _costList = new(BuyButton, 56);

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
        ItemStack[] bought = [_data.Item.WithAmount(_data.LifeData.amount)];
        var request = new Inventory.Buy { stacks = [.. bought], location = _data.Location };
        var cost = _data.LifeData.cost;
        bool hasPaid = await (_data.Promo?.Send(request, cost) ?? UserGlobal.SendRequestIfEnough(cost, request, location: null));
        if (!hasPaid)
        {
            _data.Screen.CloseWithResult(new(NotEnough, []));
            return;
        }
        _data.OnLifeBoughtCallback?.Invoke(_data.LifeData.amount);
        await ShowRewards(bought);
        _data.Screen.CloseWithResult(new(null, bought));
    }

    public sealed record Data(
        ItemShopScreen Screen, ItemStack Item, ItemStockExchange.Offer LifeData, LocationType Location, Action<int>? OnLifeBoughtCallback = null)
        : LifeUIStateData(Screen)
    {
        public override ItemUIStateType StateType => ItemUIStateType.Offer;

        public override BaseItemUIState CreateView() => new ItemUIOfferState();
    }
}
