using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Trade;

/// <summary>A stall of the market with its offer and the price. If the offer is sold, the shutter is closed.</summary>
public sealed class MarketSlotView : UIObject, IDataView<MarketSlotView.Data>
{
    /// <summary>The size of a stall including its awning, in UI units.</summary>
    public const float Width = 342, Height = 450;

    const float Stall = 316;

    /// <summary>The upper edge of the shutter and its height when it is closed, in UI units, and the time in which it moves, in seconds.</summary>
    const float ShutterTop = 30, ShutterHeight = 380, ShutterTime = .28f;

    static readonly Lkey Sold = "Sold";
    static readonly Lkey OneMoreStall = "One more stall";
    static readonly Color[] Awnings = [Tone.Berry.Face, StallWindow.Orders, Tone.Sky.Face, Tone.Honey.Face];

    public enum StateType
    {
        Empty = 0,
        Offer = 1,

        /// <summary>Several items together for a lower price.</summary>
        SpecialOffer = 2,
        SingleSpecialOffer = 3,

        /// <summary>An empty place where the player can buy another stall.</summary>
        AddSlot = 4,
    }

    public readonly record struct Data(MarketOffer? offer, int index, bool addSlot = false);

    /// <summary>The items and the price that are visible now. This is a copy, because the objects in the profile change.</summary>
    ItemStack[] _goods = [];

    bool _isSeen;

    public Data data { get; private set; }

    public void SetData(Data data)
    {
        bool isSeen = _isSeen && this.data.index == data.index && !this.data.addSlot && !data.addSlot;
        (this.data, _isSeen) = (data, true);
        state = GetState(data).ToString();
        var before = _goods;
        ItemStack[] goods = data.offer is { } offer ? [.. offer.reward, .. offer.cost] : [];
        if (isSeen && goods.SequenceEqual(before))
            return;
        _goods = goods;
        if (isSeen)
            Change(wasOpen: before.Length > 0).Forget();
        else
            Show();
    }

    protected override void OnDisable() => _isSeen = false;

    /// <summary>Closes the shutter in front of the old offer, and opens it again if there is a new one.</summary>
    async Task Change(bool wasOpen)
    {
        var goods = _goods;
        SoundConfig.C.marketShutterEvent.PlayOnceInUI(isSingle: true);
        if (wasOpen)
            await MoveShutter(0, 1, Ease.InQuad, isSold: goods.Length == 0);
        else
            // Waits until the other shutters are closed, so that all open together.
            await Wait.RealSeconds(ShutterTime);
        if (IsDestroyed || _goods != goods)
            return;
        Show();
        if (goods.Length > 0)
            await MoveShutter(1, 0, Ease.InOutQuad, isSold: !wasOpen);
    }

    Task MoveShutter(float from, float to, Ease ease, bool isSold)
    {
        var shutter = CreateShutter(isSold);
        Object.Children[0].AddChild(shutter);
        return shutter.Animate(from, to, ShutterTime, share => shutter.Rect.Size = new(shutter.Rect.Size.X, ShutterHeight * share), ease).InRealTime().Ended;
    }

    void Show()
    {
        Object.DestroyChildren();
        Rect.Size = new(Width, Height);
        if (data.addSlot)
            ShowFree();
        else if (data.offer == null)
            ShowSold();
        else
            ShowOffer(data.offer);
    }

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
        var stall = AddStall(isSpecial ? Tone.Plum.Face : Awnings[data.index % Awnings.Length],
            new BlockShape(isSpecial ? Tone.Honey with { Face = Color.Hex(0xFFE9AE), Light = Palette.White } : Palette.Card, 26, 8));
        stall.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 10, 9), TakesPointers = false }.At(-8, 244, Stall + 16, 32));
        float size = offer.reward.Length > 1 ? 150 : 196;
        for (int i = 0; i < offer.reward.Length; i++)
        {
            float x = Stall * (i + .5f) / offer.reward.Length;
            stall.Add(Icons.Image(offer.reward[i].GetIcon(), size).Around(x, 254 - size * .45f));
            stall.Add(new Pill(48, Lettering.Plain($"{offer.reward[i].amount:N0}", 32)).Around(x + size * .34f, 240));
        }
        var price = offer.cost.FirstOrDefault();
        stall.Add(CreatePrice(price.IsCurrency(CurrencyType.Cash) ? Tone.Plum : Tone.Leaf, price).Around(Stall / 2, 342, Stall - 36, 88));
        if (offer.specialData is { discount: > 0 } special)
            stall.Add(CreateDiscount(special.discount).Around(Stall - 62, 26, 124, 62));
    }

    /// <summary>Shows the closed shutter of a sold offer.</summary>
    void ShowSold()
    {
        AddStall(Awnings[data.index % Awnings.Length], new BlockShape(Palette.Wood, 26, 8)).Add(CreateShutter(isSold: true));
    }

    /// <summary>Creates a closed shutter inside a mask. The caller opens the shutter by reducing the height of the mask.</summary>
    /// <param name="isSold">Whether the shutter has the sign "Sold".</param>
    static Panel CreateShutter(bool isSold)
    {
        var shutter = Shape(new BlockShape(Palette.Wood, 26, 8) { HasShadow = false });
        shutter.Rect.Anchor = Anchor.FillBottom;
        shutter.Rect.Size = new(0, ShutterHeight);
        for (int i = 0; i < 7; i++)
            shutter.Add(new ShapeImage
            {
                Shape = new BlockShape(Palette.Wood with { Face = Color.Hex(0xD9A05E) }, 8, 5, 3) { HasShadow = false },
                TakesPointers = false
            }.At(16, 28 + i * 46, Stall - 32, 44));
        if (isSold)
            shutter.Add(new TitleBoard("", 38, 190).Localized(Sold).Around(Stall / 2, 192));
        return new Panel { With = [new Mask()], Children = [shutter] }.At(0, ShutterTop, Stall, ShutterHeight);
    }

    void ShowFree()
    {
        var background = Shape(new PlateShape(Palette.Dim.Fade(.35f), 26) { Line = (Palette.White.Fade(.85f), 5), IsDashed = true }).At(13, 10, Stall, 430);
        background.Add(
            new Glyph("add", 110) { Drop = Palette.Dim }.Around(Stall / 2, 150),
            Lettering.Outlined("", 32).Localized(OneMoreStall).Centred().Around(Stall / 2, 262, Stall - 40, 80));
        background.Add(CreatePrice(Tone.Plum, ItemStack.Cash(Market.InstanceReadonly.NextSlotCost)).Around(Stall / 2, 372, Stall - 36, 88));
        this.Add(background);
    }

    Panel AddStall(Color awning, DrawnShape back)
    {
        var stall = Shape(back).At(13, 30, Stall, 410);
        stall.Add(new ShapeImage
        {
            Shape = new AwningShape(awning),
            TakesPointers = false,
            Rect = { Anchor = Anchor.FillTop, Size = new(24, 62), Position = new(0, 30) }
        });
        this.Add(stall);
        return stall;
    }

    static Panel Shape(DrawnShape shape) => new() { With = [new ShapeImage { Shape = shape, TakesPointers = false }] };

    /// <summary>Creates the price, which looks like a button but receives no clicks. The whole stall can be clicked.</summary>
    static Panel CreatePrice(Tone tone, ItemStack price) => new()
    {
        With =
        [
            new ShapeImage { Shape = new BlockShape(tone, 22, 9), TakesPointers = false },
            new Row { Gap = 10, Align = new(.5f), Padding = new(0, 0, 0, 9) }
        ],
        Children = [Icons.Inline(price.GetIcon(), 56), Lettering.Outlined($"{price.amount:N0}", 38, tone.Ink)],
    };

    /// <summary>Creates a sign with the discount in percent.</summary>
    internal static Panel CreateDiscount(int percent)
    {
        var sign = new Panel
        {
            With =
            [
                new ShapeImage { Shape = new BlockShape(Tone.Berry, 18, 6), TakesPointers = false },
                new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) }
            ],
            Children = [Lettering.Outlined("", 34, Tone.Berry.Ink).Localized(GlobalKeys.Percentage[-percent])],
        };
        sign.Object.Angles = new(0, 0, -7);
        return sign;
    }
}
