using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/> that sells a pack for real money.</summary>
public sealed class ItemUIIAPState : BaseItemUIState
{
    readonly Label _discountText = Lettering.Plain("", 28, Palette.White);
    readonly Pill _discount;
    Data _data = null!;

    public ItemUIIAPState(string? foodFor) : base(Tone.Honey, foodFor)
    {
        _discount = new(46, _discountText) { Color = Tone.Berry.Face };
        this.Add(_discount.On(Anchor.TopRight, 60, 26));
    }

    public override void SetData(LifeUIStateData data)
    {
        _data = (Data)data;
        var pack = _data.IAPItemData;
        IconArea.Show(pack.icon.GetSprite() ?? _data.Item.GetIconSprite());
        Count = pack.AwardItem.amount;
        _discount.Object.Active = pack.ticketType != PromoTicketType.None;
        _discountText.Localized(GlobalKeys.PromoTicket[pack.ticketType]![pack.ticketParam]);
        BankPackage.SetPackageCost(BuyButton, pack.platformPurchaseId);
    }

    /// <summary>Starts the purchase, unless the event that needs the item has ended. <c>BuyProductId</c> then closes the shop, even if it has failed.</summary>
    protected override Task OnBuyLifeClick() =>
        _data.Promo is { IsOpen: false }
            ? Task.CompletedTask
            : IAPManager.Instance.BuyProductId(new()
            {
                id = _data.IAPItemData.itemId,
                screen = _data.Screen,
                location = LocationType.Bank,
                showRewards = ShowRewards
            });

    public sealed record Data(ItemShopScreen Screen, ItemStack Item, ItemPackageData IAPItemData) : LifeUIStateData(Screen)
    {
        public override ItemUIStateType StateType => ItemUIStateType.IAP;

        public override BaseItemUIState CreateView(string? foodFor) => new ItemUIIAPState(foodFor);
    }
}
