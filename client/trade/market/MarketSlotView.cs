namespace Corvane.Gui.Trade;

/// <summary>A stall of the market with its offer and the price. If the offer is sold, the shutter is closed.</summary>
public sealed class MarketSlotView : UIObject, IDataView<MarketSlotView.Data>
{
    /// <summary>The size of a stall including its awning, in UI units.</summary>
    public const float Width = 342, Height = 450;

    /// <summary>The width of the stall without its awning and its shelf, which are wider.</summary>
    internal const float StallWidth = 316;

    // The height of the stall, how far the awning rises above it, and the distance from the top of the stall down to its shelf.
    const float StallHeight = 410, AwningRise = 30, ShelfTop = 244;

    static readonly Lkey Sold = "Sold";
    static readonly Lkey OneMoreStall = "One more stall";
    static readonly Tone SpecialWall = Tone.Honey with { Face = Color.Hex(0xFFE9AE), Light = Palette.White };
    static readonly Color[] Awnings = [Tone.Berry.Face, StallWindow.Orders, Tone.Sky.Face, Tone.Honey.Face];

    public enum StateType
    {
        /// <summary>The offer is sold.</summary>
        Empty = 0,

        Offer = 1,

        /// <summary>Several items together for a lower price.</summary>
        SpecialOffer = 2,

        /// <summary>One item for a lower price.</summary>
        SingleSpecialOffer = 3,

        /// <summary>The place after the last stall, where the player can buy another stall.</summary>
        AddSlot = 4,
    }

    /// <param name="offer">The offer, or null if it is sold.</param>
    /// <param name="index">The position of the stall, which determines the colour of its awning.</param>
    /// <param name="addSlot">Whether this is the empty place after the last stall, where the player can buy another one.</param>
    public readonly record struct Data(MarketOffer? offer, int index, bool addSlot = false);

    readonly Panel _content = new();
    readonly StallShutter _shutter = new(Sold);

    /// <summary>The items and the price of the current offer, or empty if it is sold. A copy, because the profile changes its objects.</summary>
    ItemStack[] _goods = [];

    /// <summary>Whether the player has seen the current offer. If the view is hidden meanwhile, the next offer appears without the shutter.</summary>
    bool _isSeen;

    public MarketSlotView()
    {
        Rect.Size = new(Width, Height);
        // The closed shutter reaches from the awning to the lower edge of the stall.
        Children = [_content.In(Anchor.Fill), _shutter.In(Anchor.Top, new(0, AwningRise + StallHeight - StallShutter.Height, 0, 0))];
    }

    public Data data { get; private set; }

    Color Awning => Awnings[data.index % Awnings.Length];

    /// <summary>Shows an offer. If the player sees how it replaces another one in the same stall, the shutter closes in between.</summary>
    public void SetData(Data data)
    {
        var before = this.data;
        bool isSameStall = _isSeen && before.index == data.index && !before.addSlot && !data.addSlot;
        // Offers with the same items and the same price also look the same.
        ItemStack[] goods = data.offer is { } offer ? [.. offer.reward, .. offer.cost] : [];
        bool isSameOffer = goods.SequenceEqual(_goods);
        this.data = data;
        _goods = goods;
        _isSeen = true;

        var type = GetState(data);
        state = type.ToString();
        bool isSold = type == StateType.Empty;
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

    protected override void OnDisable() => _isSeen = false;

    void ShowContent() => _content.Refill(data switch
    {
        { addSlot: true } => CreateFreePlace(),
        { offer: { } offer } => CreateStall(offer),
        _ => CreateEmptyStall(Awning, Palette.Wood),
    });

    static StateType GetState(Data data) => data switch
    {
        { addSlot: true } => StateType.AddSlot,
        { offer: null } => StateType.Empty,
        { offer: { type: MarketGeneratorType.Special, reward.Length: >= 2 } } => StateType.SpecialOffer,
        { offer.type: MarketGeneratorType.Special } => StateType.SingleSpecialOffer,
        _ => StateType.Offer,
    };

    static Panel CreateFreePlace()
    {
        var place = new Panel
        {
            With = [new PlateShape(Palette.Dim.Fade(.35f), 26) { Line = (Palette.White.Fade(.85f), 5), IsDashed = true }.Drawn()],
            Children =
            [
                new Glyph("add", 110) { Drop = Palette.Dim }.On(Anchor.Top, y: 150),
                Lettering.Outlined("", 32).Localized(OneMoreStall).Centred().Sized(StallWidth - 40, 80).On(Anchor.Top, y: 262),
                CreatePrice(ItemStack.Cash(Market.InstanceReadonly.NextSlotCost), Tone.Plum)
            ]
        };
        return place.Sized(StallWidth, StallHeight + 20).On(Anchor.Center);
    }

    Panel CreateStall(MarketOffer offer)
    {
        bool isSpecial = offer.type == MarketGeneratorType.Special;
        var stall = isSpecial ? CreateEmptyStall(Tone.Plum.Face, SpecialWall) : CreateEmptyStall(Awning, Palette.Card);
        stall.Add(new BlockShape(Palette.Wood, 10, 9).Drawn().At(-8, ShelfTop, StallWidth + 16, 32));
        for (int i = 0; i < offer.reward.Length; i++)
            AddGoods(stall, offer.reward[i], StallWidth * (i + .5f) / offer.reward.Length, offer.reward.Length > 1 ? 150 : 196);
        var price = offer.cost.FirstOrDefault();
        stall.Add(CreatePrice(price, price.IsCurrency(CurrencyType.Cash) ? Tone.Plum : Tone.Leaf));
        if (offer.specialData is { discount: > 0 } special)
            stall.Add(CreateDiscount(special.discount).On(Anchor.TopRight, 62, 26));
        return stall;
    }

    static Panel CreateEmptyStall(Color awning, Tone wall)
    {
        var roof = new AwningShape(awning).Drawn().Sized(height: 62).In(Anchor.FillTop, new(-12, -AwningRise, -12, 0));
        var stall = new Panel { With = [new BlockShape(wall, 26, 8).Drawn()], Children = [roof] };
        return stall.Sized(StallWidth, StallHeight).In(Anchor.Top, new(0, AwningRise, 0, 0));
    }

    /// <summary>Puts goods on the shelf, with their amount in front of them.</summary>
    /// <param name="x">The distance of their centre from the left edge of the stall, in UI units.</param>
    static void AddGoods(Panel stall, ItemStack stack, float x, float size) => stall.Add(
        Icons.Image(stack.GetIcon(), size).Around(x, ShelfTop + 10 - size * .45f),
        new Pill(48, Lettering.Plain($"{stack.amount:N0}", 32)).Around(x + size * .34f, ShelfTop - 4));

    /// <summary>Creates the price, which looks like a button but receives no clicks. The whole stall can be clicked.</summary>
    static Row CreatePrice(ItemStack price, Tone tone) => new Row
    {
        Gap = 10,
        Align = new(.5f),
        Padding = new(0, 0, 0, 9),
        With = [new BlockShape(tone, 22, 9).Drawn()],
        Children = [Icons.Inline(price.GetIcon(), 56), Lettering.Outlined($"{price.amount:N0}", 38, tone.Ink)]
    }.Sized(height: 88).In(Anchor.FillBottom, new(18, 0, 18, 24));

    /// <summary>Creates the badge with the discount of a special offer.</summary>
    internal static Row CreateDiscount(int percent) => new Row
    {
        Align = new(.5f),
        Padding = new(0, 0, 0, 6),
        With = [new BlockShape(Tone.Berry, 18, 6).Drawn()],
        Children = [Lettering.Outlined("", 34, Tone.Berry.Ink).Localized(GlobalKeys.Percentage[-percent])],
        Object = { Angles = new(0, 0, -7) }
    }.Sized(124, 62);
}
