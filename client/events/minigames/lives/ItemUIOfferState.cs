using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/> that sells a pack of items for diamonds or other items that the player has.</summary>
/// <remarks>In names, a life is the item that is sold, even if it is something else, such as a shovel.</remarks>
public sealed class ItemUIOfferState : BaseItemUIState
{
    /// <summary>The error in the shop's result if the player hasn't paid. Its text isn't shown: callers only check whether there is an error.</summary>
    static readonly Lkey NotEnough = "Not enough";

    readonly CostList _costList;
    Data _data = null!;

    public ItemUIOfferState(ItemPicture picture) : base(Tone.Plum, picture) => _costList = new(BuyButton, 56);

    public override void SetData(LifeUIStateData data)
    {
        // ItemUIView creates a new view when the type of the offer changes, so this one gets only its own data.
        _data = (Data)data;
        IconArea.Show(_data.LifeData.icon.GetSprite() ?? _data.Item.GetIconSprite());
        Count = _data.LifeData.amount;
        ShowCost();
    }

    public override void ShowCost() => _costList.SetData(_data.LifeData.cost);

    /// <summary>Tries to sell the pack, and then closes the shop even if the player hasn't paid.</summary>
    protected override async Task OnBuyLifeClick()
    {
        var offer = _data.LifeData;
        ItemStack[] pack = [_data.Item.WithAmount(offer.amount)];
        bool hasPaid = await Buy(pack, offer.cost);
        if (hasPaid)
        {
            _data.OnLifeBoughtCallback?.Invoke(offer.amount);
            await ShowRewards(pack);
        }
        _data.Screen.CloseWithResult(hasPaid ? new(error: null, pack) : new(NotEnough, []));
    }

    /// <summary>Buys items. If the player can't pay the cost, first offers what is missing.</summary>
    /// <returns>False if the player hasn't paid, or if the event that needs the items has ended.</returns>
    Task<bool> Buy(ItemStack[] items, ItemStack[] cost)
    {
        var request = new Inventory.Buy { stacks = items, location = _data.Location };
        return _data.Promo is { } promo ? promo.Send(request, cost) : UserGlobal.SendRequestIfEnough(cost, request, location: null);
    }

    /// <summary>The offer on the card. <c>OnLifeBoughtCallback</c> is called with the bought amount, for analytics.</summary>
    public sealed record Data(
        ItemShopScreen Screen, ItemStack Item, ItemStockExchange.Offer LifeData, LocationType Location, Action<int>? OnLifeBoughtCallback = null)
        : LifeUIStateData(Screen, ItemUIStateType.Offer)
    {
        public override BaseItemUIState CreateView() => new ItemUIOfferState(Screen.CreatePicture());
    }
}
