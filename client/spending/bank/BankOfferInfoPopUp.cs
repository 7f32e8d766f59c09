using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Shows everything that an offer of the bank contains, and what it is useful for.</summary>
/// <remarks>The player can buy the offer here. The result is that of the purchase, or null if there was none.</remarks>
public sealed class BankOfferInfoPopUp : UIScreen<PurchaseResult?>, IScreenSetup<BankOfferPromoData>
{
    const float Width = 1000, Edge = 36, Gap = 22, ButtonRoom = 176;

    static readonly Lkey DefaultMoneyDescription = "Coins and diamonds pay for whatever you like.";
    static readonly Lkey DefaultItemsDescription = "These go to your barn, even if it is full.";
    static readonly Lkey BarnItemsDescription = "This is what a larger barn is built of.";

    readonly Popup _popup = new("", Width, 0);
    readonly Section _money = new(), _items = new();
    BankOfferPromoData _data = null!;

    public BankOfferInfoPopUp()
    {
        _popup.Closing = Close;
        BuyButton = BankPackage.CreateBuyButton("", 46, () => IAPManager.Instance.BuyProductId(_data.itemId, this, _data.bankType));
        BuyButton.Rect.Anchor = Anchor.Bottom;
        BuyButton.Rect.Size = new(460, 104);
        BuyButton.Rect.Position = new(0, 30);
        _popup.Content.Add(_money, _items, BuyButton);
        Children = [_popup];
        this.SubscribeToOffers(CloseWithOffer);
    }

    public BlockButton BuyButton { get; }

    public override bool Releasable => false;

    public Task Setup(BankOfferPromoData data)
    {
        _data = data;
        _popup.Board.Localized(data.caption);
        ItemStack[] parts = [.. data.Items.Where(part => part.Exists).Select(part => part.item)];
        _money.Show([.. parts.Where(IsMoney)], DefaultMoneyDescription);
        _items.Show([.. parts.Where(part => !IsMoney(part))], data is BankBarnOfferPromoData ? BarnItemsDescription : DefaultItemsDescription);
        float top = 66;
        foreach (var section in (Section[])[_money, _items])
        {
            if (!section.Object.Active)
                continue;
            section.At(Edge, top, Width - 2 * WoodPanelShape.Frame - 2 * Edge, section.Height);
            top += section.Height + Gap;
        }
        _popup.Rect.Size = new(Width, top + ButtonRoom);
        BankPackage.SetPackageCost(BuyButton, data.productId);
        return Task.CompletedTask;
    }

    void CloseWithOffer()
    {
        if (!Promotions.InstanceReadonly.progress.ContainsKey(_data))
            Close();
    }

    static bool IsMoney(ItemStack part) => part.IsCurrency(CurrencyType.Cash) || part.IsCurrency(CurrencyType.Money);

    /// <summary>A group of similar items, with a sentence about them.</summary>
    sealed class Section : UIComponent
    {
        const int Columns = 6;
        const float Words = 84, Cell = 140;

        readonly SimpleList _things = new()
        {
            prefab = () => new ItemStackView(92, below: true),
            With = [new Grid { CellSize = new(Cell), Columns = Columns, Align = new(.5f, 1) }]
        };
        readonly Label _words = Lettering.Plain("", 28, Palette.Mocha).Centred();

        public Section()
        {
            _things.Rect.Anchor = Anchor.Fill;
            _things.Rect.Margins = new(0, 16, 0, Words);
            _words.Rect.Anchor = Anchor.FillBottom;
            _words.Rect.Size = new(-48, Words - 12);
            _words.Rect.Position = new(0, 10);
            With = [new ShapeImage { Shape = new WellShape(Palette.Butter, Palette.Biscuit, 28), TakesPointers = false }];
            Children = [_things, _words];
        }

        public float Height => (_things.itemsCount + Columns - 1) / Columns * Cell + 16 + Words;

        public void Show(ItemStack[] things, Lkey words)
        {
            Object.Active = things.Length > 0;
            _things.SetData(things);
            _words.Localized(words);
        }
    }
}
