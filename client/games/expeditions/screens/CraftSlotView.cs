namespace Corvane.Gui.Games;

/// <summary>A slot in the queue of a workshop on an expedition. The slot is drawn as part of a water channel, with a timer and buttons below.</summary>
public sealed class CraftSlotView : UIComponent, IDataView<CraftSlotView.Data>
{
    public const float Width = 295, Height = 318;

    /// <summary>The height of the area for the controls, below the water channel.</summary>
    const float ControlsHeight = 88;

    /// <summary>The distance between the centres of two finished products.</summary>
    const float ProductDistance = 74;

    static readonly Lkey EmptySlot = new("ExpeditionCraft.EmptySlot", "Free"), NextInQueue = new("ExpeditionCraft.NextInQueueKey", "Next");
    static readonly Color WaterTint = Color.Hex(0x7FB9CF);

    readonly Row _products = new() { Align = new(.5f) };
    readonly Panel _tapArea;
    readonly UIComponent _free = new Panel
    {
        With = [(new PlateShape(Palette.White.Fade(.22f), 60) { Line = (Palette.White, 5), IsDashed = true }).Drawn()],
        Children = [new Glyph("add", 56)],
    };
    readonly Label _queued = Lettering.Plain("", 30, Palette.Mocha).Localized(NextInQueue).Centred();
    readonly Bar _bar = new(Tone.Sky, 40);
    readonly DisplayTimer _timer;
    readonly MessageTooltip _tooltip = new() { useClamp = false };
    Data _data;

    public CraftSlotView(ExpeditionFactoryScreen screen)
    {
        Rect.Size = new(Width, Height);
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown) };
        _timer.Add(_bar.In(Anchor.Fill));
        CollectButton.Localized(GlobalKeys.Collect);
        CollectButton.Clicked = screen.TryCollectItems;
        SpeedupButton.Clicked = () => screen.TrySpeedup(Price);
        _tapArea = new() { With = [new TouchArea(), new Button { Clicked = Explain }] };
        var place = new Panel { Children = [_free.In(Anchor.Fill), _tapArea.In(Anchor.Fill)] };
        // The products float a little above the middle of the channel.
        var channel = new Panel { Children = [_products.In(Anchor.Fill, new(0, 0, 0, 12)), place.Sized(200, 128)] };
        var work = new Row { Gap = 7, Align = new(.5f), Children = [_timer.Sized(132, 40), SpeedupButton.Sized(146, 72)] };
        var controls = new Panel { Children = [_queued.Sized(Width - 20, 70), work.In(Anchor.Fill), CollectButton.Sized(262, ControlsHeight)] };
        Children = [channel.Sized(height: 192).In(Anchor.FillTop), controls.Sized(height: ControlsHeight).In(Anchor.FillBottom), _tooltip];
    }

    /// <summary>The state of a slot. A waiting product has been paid for, but isn't being made yet.</summary>
    public enum State { Free, Waiting, Running, Ready }

    /// <param name="Item">The product in the slot. Empty if the slot is free.</param>
    /// <param name="FinishTime">The time at which the product is finished. Null if the product isn't being made now.</param>
    /// <param name="Ready">The number of finished products, which are all shown in one slot.</param>
    public readonly record struct Data(ItemStack Item, Timestamp FinishTime = default, Duration Duration = default, int Ready = 0)
    {
        public State State => Ready > 0 ? State.Ready : !FinishTime.IsNull ? State.Running : Item.exists ? State.Waiting : State.Free;
    }

    public BlockButton CollectButton { get; } = new(Tone.Leaf) { FontSize = 38 };

    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30 };

    int Price => SharedUtils.GetSpeedupCashCost(_data.FinishTime, SpeedupType.Expedition);

    public void SetData(Data data)
    {
        _data = data;
        _free.Object.Active = data.State == State.Free;
        _queued.Object.Active = data.State == State.Waiting;
        _timer.Object.Active = data.State == State.Running;
        SpeedupButton.Object.Active = data.State == State.Running;
        CollectButton.Object.Active = data.State == State.Ready;
        if (data.State == State.Running)
            _timer.range = TimeRange.FromEnd(data.FinishTime, data.Duration);
        ShowPrice();
        _products.Object.DestroyChildren();
        if (data.State != State.Free)
            ShowProducts(data);
    }

    protected override void OnEnable() => OwnWhileEnabled(VornSchedule.EachSecond(ShowPrice));

    /// <summary>Shows a tooltip about a free slot or a waiting product. Other slots explain themselves with their buttons.</summary>
    void Explain()
    {
        if (_data.State is State.Free or State.Waiting)
            _tooltip.Show(_tapArea.Rect, _data.State == State.Free ? EmptySlot : NextInQueue);
    }

    void ShowPrice()
    {
        if (_data.State == State.Running && !_data.FinishTime.Passed)
            SpeedupButton.Price = $"{Price}";
    }

    /// <summary>Shows the products in the slot. Unfinished products are smaller and tinted blue, as if they were under water.</summary>
    void ShowProducts(Data data)
    {
        var (size, light) = data.State switch
        {
            State.Ready => (160f, 1f),
            State.Running => (150, .85f),
            _ => (130, .62f),
        };
        _products.Gap = ProductDistance - size;
        for (int i = 0; i < Math.Max(1, data.Ready); i++)
        {
            var product = Icons.Image(data.Item.GetIcon(), size);
            product.Color = Color.Lerp(WaterTint, Color.White, light);
            _products.Add(product);
        }
    }
}
