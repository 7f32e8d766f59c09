namespace Corvane.Gui.Trade;

/// <summary>A stall of the market, or the place where the player can buy another one. If the offer is sold, the shutter of the stall is closed.</summary>
public sealed class MarketSlotView : UIObject, IDataView<MarketSlotView.Data>
{
    public const float Width = 342, Height = 450;

    static readonly Lkey Sold = "Sold";
    static readonly Lkey OneMoreStall = "One more stall";
    static readonly Tone SpecialWall = Tone.Honey with { Face = Color.Hex(0xFFE9AE), Light = Palette.White };
    static readonly Color[] Awnings = [Tone.Berry.Face, StallWindow.Orders, Tone.Sky.Face, Tone.Honey.Face];

    /// <summary>The kinds of slots. Only <see cref="UIObject.state"/> uses them, as names. Empty means that the offer is sold.</summary>
    public enum StateType { Empty, Offer, SpecialOffer, SingleSpecialOffer, AddSlot }

    /// <param name="offer">The offer, or null if it is sold.</param>
    /// <param name="index">The position of the stall, which is also the index of the offer in <see cref="Market.slots"/>.</param>
    /// <param name="addSlot">Whether this is the empty place after the last stall, where the player can buy another one.</param>
    public readonly record struct Data(MarketOffer? offer, int index, bool addSlot = false);

    readonly Panel _content = new();
    readonly StallShutter _shutter = new(Sold);

    /// <summary>The index of the stall that the player sees. Null while the view is hidden, and for the place after the last stall.</summary>
    int? _seenStall;

    /// <summary>The items and the price of the current offer, or empty if it is sold. A copy, because the profile changes its objects.</summary>
    ItemStack[] _goods = [];

    public MarketSlotView()
    {
        // The closed shutter reaches from the awning to the lower edge of the stall.
        const float shutterTop = MarketStall.AwningRise + MarketStall.Height - StallShutter.Height;
        Rect.Size = new(Width, Height);
        Children = [_content.In(Anchor.Fill), _shutter.In(Anchor.Top, new(0, shutterTop, 0, 0))];
    }

    public Data data { get; private set; }

    /// <summary>Shows an offer. If the player sees how it replaces another one in the same stall, the shutter closes in between.</summary>
    public void SetData(Data slot)
    {
        ItemStack[] goods = slot.offer is { } offer ? [.. offer.reward, .. offer.cost] : [];
        bool isSold = slot is { offer: null, addSlot: false };
        bool isSameStall = !slot.addSlot && slot.index == _seenStall;
        // Offers with the same items and the same price also look the same, because only special offers cost diamonds.
        bool isSameOffer = goods.SequenceEqual(_goods);

        data = slot;
        state = GetState(slot).ToString();
        _seenStall = slot.addSlot ? null : slot.index;
        _goods = goods;
        if (!isSameStall)
        {
            ShowContent();
            _shutter.SetClosed(isSold);
        }
        else if (!isSameOffer)
        {
            SoundConfig.C.marketShutterEvent.PlayOnceInUI(isSingle: true);
            _shutter.ReplaceOffer(ShowContent, isSold).Forget();
        }
    }

    protected override void OnDisable() => _seenStall = null;

    static StateType GetState(Data slot) => slot switch
    {
        { addSlot: true } => StateType.AddSlot,
        { offer: null } => StateType.Empty,
        { offer: { type: MarketGeneratorType.Special, reward.Length: >= 2 } } => StateType.SpecialOffer,
        { offer.type: MarketGeneratorType.Special } => StateType.SingleSpecialOffer,
        _ => StateType.Offer,
    };

    void ShowContent() => _content.Refill(data.addSlot ? CreateFreePlace() : CreateStall().In(Anchor.Top, new(0, MarketStall.AwningRise, 0, 0)));

    static UIComponent CreateFreePlace() => MarketStall.CreatePlace(
        Lettering.Outlined("", 32).Localized(OneMoreStall), CreatePrice(ItemStack.Cash(Market.InstanceReadonly.NextSlotCost)));

    MarketStall CreateStall()
    {
        var awning = Awnings[data.index % Awnings.Length];
        if (data.offer is not { } offer)
            return new(awning, Palette.Wood);
        var stall = offer.type == MarketGeneratorType.Special ? new MarketStall(Tone.Plum.Face, SpecialWall) : new(awning, Palette.Card);
        stall.ShowGoods([.. offer.reward.Select(stack => (stack.GetIcon(), stack.amount))]);
        stall.Add(CreatePrice(offer.cost.FirstOrDefault()));
        if (offer.specialData is { discount: > 0 } special)
            stall.Add(new DiscountBadge().Localized(GlobalKeys.Percentage[-special.discount]).On(Anchor.TopRight, 62, 26));
        return stall;
    }

    static Row CreatePrice(ItemStack price) =>
        MarketStall.CreatePrice(price.GetIcon(), price.amount, price.IsCurrency(CurrencyType.Cash) ? Tone.Plum : Tone.Leaf);
}
