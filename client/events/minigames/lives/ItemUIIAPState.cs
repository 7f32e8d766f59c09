using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/> that sells a pack of the shop's item for real money.</summary>
public sealed class ItemUIIAPState : BaseItemUIState
{
    readonly Label _discountText = Lettering.Plain("", 28, Palette.White);
    readonly Pill _discountBadge;
    Data _data = null!;

    public ItemUIIAPState(ItemPicture picture) : base(Tone.Honey, picture)
    {
        _discountBadge = new(46, _discountText) { Color = Tone.Berry.Face };
        this.Add(_discountBadge.On(Anchor.TopRight, 60, 26));
    }

    public override void SetData(LifeUIStateData data)
    {
        _data = (Data)data;
        var pack = _data.IAPItemData;
        IconArea.Show(pack.icon.GetSprite() ?? _data.Item.GetIconSprite());
        Count = pack.AwardItem.amount;
        BankPackage.SetPackageCost(BuyButton, pack.platformPurchaseId);
        _discountBadge.Object.Active = pack.ticketType != PromoTicketType.None;
        _discountText.Localized(GlobalKeys.PromoTicket[pack.ticketType]?[pack.ticketParam]);
    }

    /// <summary>Starts the purchase. If the player pays, the shop closes. Otherwise, it stays open.</summary>
    protected override async Task OnBuyLifeClick()
    {
        bool hasEventEnded = _data.Promo is { IsOpen: false };
        if (hasEventEnded)
            return;
        await IAPManager.Instance.BuyProductId(
            new() { id = _data.IAPItemData.itemId, screen = _data.Screen, location = LocationType.Bank, showRewards = ShowRewards });
    }

    /// <summary>The pack on the card. <see cref="ItemUIView"/> creates the card with <see cref="CreateView"/>, so it gets only data of this type.</summary>
    public sealed record Data(ItemShopScreen Screen, ItemStack Item, ItemPackageData IAPItemData) : LifeUIStateData(Screen, ItemUIStateType.IAP)
    {
        public override BaseItemUIState CreateView() => new ItemUIIAPState(Screen.CreatePicture());
    }
}
