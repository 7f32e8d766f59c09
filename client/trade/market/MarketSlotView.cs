namespace Corvane.Gui.Trade;

/// <summary>A stall of the market with its offer and the price. If the offer is sold, the shutter is closed.</summary>
public sealed class MarketSlotView : UIObject, IDataView<MarketSlotView.Data>
{
    /// <summary>The size of a stall including its awning, in UI units.</summary>
    public const float Width = 342, Height = 450;

    // The measures of the stall below its awning, in UI units. The awning and the shelf are wider.
    internal const float StallWidth = 316, StallTop = 30;
    const float StallHeight = 410, ShelfTop = 244;

    static readonly Lkey Sold = "Sold";
    static readonly Lkey OneMoreStall = "One more stall";
    static readonly Color[] Awnings = [Tone.Berry.Face, StallWindow.Orders, Tone.Sky.Face, Tone.Honey.Face];

    public enum StateType
    {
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

    /// <summary>The items and the price that are visible now, or empty while the shutter is closed. Used to notice changes.</summary>
    /// <remarks>This is a copy, because the objects in the profile change.</remarks>
    ItemStack[] _goods = [];

    /// <summary>Whether the player has seen the current offer. If the view is hidden meanwhile, the next offer appears without the shutter.</summary>
    bool _isSeen;

    Panel _stall = new();

    public Data data { get; private set; }

    Color Awning => Awnings[data.index % Awnings.Length];

    /// <summary>Shows an offer. If the player sees how it replaces another one in the same stall, the shutter closes in between.</summary>
    public void SetData(Data data)
    {
        bool isSameStall = this.data.index == data.index && !this.data.addSlot && !data.addSlot;
        bool isReplaced = _isSeen && isSameStall;
        this.data = data;
        _isSeen = true;
        state = GetState(data).ToString();
        var before = _goods;
        ItemStack[] goods = data.offer is { } offer ? [.. offer.reward, .. offer.cost] : [];
        if (isReplaced && goods.SequenceEqual(before))
            return;
        _goods = goods;
        if (isReplaced)
            Change(wasOpen: before.Length > 0).Forget();
        else
            Show();
    }

    protected override void OnDisable() => _isSeen = false;

    /// <summary>Closes the shutter in front of an offer, and opens it for the next one. If the offer was sold, the shutter stays closed, with a sign.</summary>
    /// <param name="wasOpen">Whether the stall had an offer until now. Otherwise, the shutter is already closed.</param>
    async Task Change(bool wasOpen)
    {
        var goods = _goods;
        SoundConfig.C.marketShutterEvent.PlayOnceInUI(isSingle: true);
        if (wasOpen)
            await new StallShutter(_stall, goods.Length == 0 ? Sold : null).Close();
        else
            // Waits until the other shutters are closed, so that all open together.
            await Wait.RealSeconds(StallShutter.MoveTime);
        // Another offer may have appeared in the meantime.
        if (IsDestroyed || _goods != goods)
            return;
        Show();
        // The new shutter looks like the closed one that it replaces, which has a sign if there was no offer.
        if (goods.Length > 0)
            await new StallShutter(_stall, wasOpen ? null : Sold).Open();
    }

    void Show()
    {
        Object.DestroyChildren();
        Rect.Size = new(Width, Height);
        if (data.addSlot)
            ShowFree();
        else if (data.offer is { } offer)
            ShowOffer(offer);
        else
        {
            AddStall(Awning, new BlockShape(Palette.Wood, 26, 8));
            _ = new StallShutter(_stall, Sold);
        }
    }

    /// <summary>Returns the state for <see cref="UIObject.state"/>, where other code can read it. The view itself doesn't depend on it.</summary>
    static StateType GetState(Data data) => data switch
    {
        { addSlot: true } => StateType.AddSlot,
        { offer: null } => StateType.Empty,
        { offer: { type: MarketGeneratorType.Special, reward.Length: >= 2 } } => StateType.SpecialOffer,
        { offer.type: MarketGeneratorType.Special } => StateType.SingleSpecialOffer,
        _ => StateType.Offer,
    };

    void ShowOffer(MarketOffer offer)
    {
        bool isSpecial = offer.type == MarketGeneratorType.Special;
        var specialTone = Tone.Honey with { Face = Color.Hex(0xFFE9AE), Light = Palette.White };
        AddStall(isSpecial ? Tone.Plum.Face : Awning, new BlockShape(isSpecial ? specialTone : Palette.Card, 26, 8));
        _stall.Add(new BlockShape(Palette.Wood, 10, 9).Drawn().At(-8, ShelfTop, StallWidth + 16, 32));
        for (int i = 0; i < offer.reward.Length; i++)
            AddGoods(offer.reward[i], StallWidth * (i + .5f) / offer.reward.Length, offer.reward.Length > 1 ? 150 : 196);
        var price = offer.cost.FirstOrDefault();
        AddPrice(_stall, price.IsCurrency(CurrencyType.Cash) ? Tone.Plum : Tone.Leaf, price);
        if (offer.specialData is { discount: > 0 } special)
            _stall.Add(CreateDiscount(special.discount).On(Anchor.TopRight, 62, 26));
    }

    /// <summary>Puts goods on the shelf, with their amount in front of them.</summary>
    /// <param name="x">The distance of their centre from the left edge of the stall, in UI units.</param>
    void AddGoods(ItemStack stack, float x, float size) => _stall.Add(
        Icons.Image(stack.GetIcon(), size).Around(x, ShelfTop + 10 - size * .45f),
        new Pill(48, Lettering.Plain($"{stack.amount:N0}", 32)).Around(x + size * .34f, ShelfTop - 4));

    void ShowFree()
    {
        var place = new Panel
        {
            With = [new PlateShape(Palette.Dim.Fade(.35f), 26) { Line = (Palette.White.Fade(.85f), 5), IsDashed = true }.Drawn()],
            Children =
            [
                new Glyph("add", 110) { Drop = Palette.Dim }.On(Anchor.Top, y: 150),
                Lettering.Outlined("", 32).Localized(OneMoreStall).Centred().Sized(StallWidth - 40, 80).On(Anchor.Top, y: 262)
            ]
        };
        AddPrice(place, Tone.Plum, ItemStack.Cash(Market.InstanceReadonly.NextSlotCost));
        this.Add(place.Sized(StallWidth, StallHeight + 20).On(Anchor.Center));
    }

    void AddStall(Color awning, DrawnShape back)
    {
        _stall = new Panel { With = [back.Drawn()] };
        _stall.Add(new AwningShape(awning).Drawn().Sized(height: 62).In(Anchor.FillTop, new(-12, -30, -12, 0)));
        this.Add(_stall.Sized(StallWidth, StallHeight).In(Anchor.Top, new(0, StallTop, 0, 0)));
    }

    /// <summary>Adds the price, which looks like a button but receives no clicks. The whole stall can be clicked.</summary>
    static void AddPrice(Panel stall, Tone tone, ItemStack price) => stall.Add(new Row
    {
        Gap = 10,
        Align = new(.5f),
        Padding = new(0, 0, 0, 9),
        With = [new BlockShape(tone, 22, 9).Drawn()],
        Children = [Icons.Inline(price.GetIcon(), 56), Lettering.Outlined($"{price.amount:N0}", 38, tone.Ink)]
    }.Sized(height: 88).In(Anchor.FillBottom, new(18, 0, 18, 24)));

    internal static Row CreateDiscount(int percent) => new Row
    {
        Align = new(.5f),
        Padding = new(0, 0, 0, 6),
        With = [new BlockShape(Tone.Berry, 18, 6).Drawn()],
        Children = [Lettering.Outlined("", 34, Tone.Berry.Ink).Localized(GlobalKeys.Percentage[-percent])],
        Object = { Angles = new(0, 0, -7) }
    }.Sized(124, 62);
}
