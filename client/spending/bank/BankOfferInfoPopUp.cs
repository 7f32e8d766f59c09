using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Shows everything that an offer of the bank contains, and what it is useful for.</summary>
/// <remarks>The player can buy the offer here. The result is that of the purchase, or null if there was none.</remarks>
public sealed class BankOfferInfoPopUp : PopupScreen<PurchaseResult?>, IScreenSetup<BankOfferPromoData>
{
    static readonly Lkey DefaultMoneyDescription = "Coins and diamonds pay for whatever you like.";
    static readonly Lkey DefaultItemsDescription = "These go to your barn, even if it is full.";
    static readonly Lkey BarnItemsDescription = "This is what a larger barn is built of.";

    readonly Section _money = new(), _items = new();
    BankOfferPromoData _data = null!;

    public BankOfferInfoPopUp() : base(title: null, 1000)
    {
        // Setup sets the product.
        BuyButton = PackageCostUpdater.CreateButton(productId: "", 46, () => IAPManager.Instance.BuyProductId(_data.itemId, this, _data.bankType));
        var sections = new Column { Gap = 22, Stretches = true, Children = [_money, _items], Rect = { Stretches = true } };
        Content.Add(new Column { Gap = 24, Padding = new(36, 66, 36, 30), Align = new(.5f, 1), Children = [sections, BuyButton.Sized(460, 104)] });
        this.SubscribeToOffers(CloseIfOfferEnded);
    }

    public BlockButton BuyButton { get; }

    /// <summary>False, so that the popup stays loaded and opens without a delay.</summary>
    public override bool Releasable => false;

    public Task Setup(BankOfferPromoData data)
    {
        _data = data;
        Popup.Board.Localized(data.caption);
        ItemStack[] contents = [.. data.Items.Where(part => part.Exists).Select(part => part.item)];
        _money.Show([.. contents.Where(IsMoney)], DefaultMoneyDescription);
        _items.Show([.. contents.Where(stack => !IsMoney(stack))], data is BankBarnOfferPromoData ? BarnItemsDescription : DefaultItemsDescription);
        BankPackage.SetPackageCost(BuyButton, data.productId);
        return Task.CompletedTask;
    }

    void CloseIfOfferEnded()
    {
        if (!Promotions.InstanceReadonly.progress.ContainsKey(_data))
            Close();
    }

    static bool IsMoney(ItemStack stack) => stack.IsCurrency(CurrencyType.Cash) || stack.IsCurrency(CurrencyType.Money);

    /// <summary>A group of similar items, with a sentence about them. Hidden if there are none.</summary>
    sealed class Section : UIComponent
    {
        readonly SimpleList _list = new()
        {
            prefab = () => new ItemStackView(92, below: true),
            With = [new Grid { CellSize = new(140), Columns = 6, Align = new(.5f, 1) }]
        };
        readonly Label _description = Lettering.Plain("", 28, Palette.Mocha).Centred();

        public Section()
        {
            With = [new WellShape(Palette.Butter, Palette.Biscuit, 28).Drawn(), new Column { Gap = 2, Padding = new(24, 16, 24, 10), Stretches = true }];
            Children = [_list, _description.Sized(height: 72)];
        }

        public void Show(ItemStack[] items, Lkey description)
        {
            Object.Active = items.Length > 0;
            _list.SetData(items);
            _description.Localized(description);
        }
    }
}
