namespace Corvane.Gui.Games;

/// <summary>A slot in the queue of a workshop on an expedition. The upper part shows the product, the lower part what the player can do.</summary>
/// <remarks>The slots are side by side. Behind their upper parts, the <see cref="CraftQueueView"/> draws a water channel.</remarks>
public sealed class CraftSlotView : UIComponent, IDataView<CraftSlotView.Data>
{
    public const float Width = 295, Height = 318;

    const float ControlsHeight = 88;

    /// <summary>The size of finished products, and the distance between their centres. They overlap, so that three of them fit.</summary>
    const float ReadySize = 160, ReadyDistance = 74;

    static readonly Lkey EmptySlot = new("ExpeditionCraft.EmptySlot", "Free"), NextInQueue = new("ExpeditionCraft.NextInQueueKey", "Next");
    static readonly Color WaterTint = Color.Hex(0x7FB9CF);

    /// <summary>For each state, the part of the slot that is hidden in all other states.</summary>
    readonly Dictionary<State, UIComponent> _parts;

    readonly Row _products = new() { Gap = ReadyDistance - ReadySize, Align = new(.5f) };
    readonly DisplayTimer _timer;
    readonly Panel _tapArea;
    readonly MessageTooltip _tooltip = new() { useClamp = false };
    Data _data;

    /// <param name="collect">Collects the finished products.</param>
    /// <param name="speedup">Finishes the running product immediately, for this price in diamonds.</param>
    public CraftSlotView(Action collect, Action<int> speedup)
    {
        CollectButton.Localized(GlobalKeys.Collect).Clicked = collect;
        SpeedupButton.Clicked = () => speedup(Price);
        var bar = new Bar(Tone.Sky, 40);
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), Children = [bar.In(Anchor.Fill)] };
        var runningControls = new Row { Gap = 7, Align = new(.5f), Children = [_timer.Sized(132, 40), SpeedupButton.Sized(146, 72)] };
        var waitingLabel = Lettering.Plain("", 30, Palette.Mocha).Localized(NextInQueue).Centred();
        var freeFrame = new PlateShape(Palette.White.Fade(.22f), 60) { Line = (Palette.White, 5), IsDashed = true }.Drawn();
        freeFrame.Add(new Glyph("add", 56));
        _parts = new() { [State.Free] = freeFrame, [State.Waiting] = waitingLabel, [State.Running] = runningControls, [State.Ready] = CollectButton };
        _tapArea = new() { With = [new TouchArea(), new Button { Clicked = Explain }], Children = [freeFrame.In(Anchor.Fill)] };
        Rect.Size = new(Width, Height);
        // The middle of the channel is 108 units below the top. The products and a free slot's frame are centred a little above it.
        Children =
        [
            _products.Sized(height: 180).In(Anchor.FillTop),
            _tapArea.Sized(200, 128).In(Anchor.Top, 32),
            waitingLabel.Sized(Width - 20, 70).In(Anchor.Bottom, 9),
            runningControls.Sized(height: ControlsHeight).In(Anchor.FillBottom),
            CollectButton.Sized(262, ControlsHeight).In(Anchor.Bottom),
            _tooltip
        ];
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

    /// <summary>The price for finishing the running product immediately, in diamonds. It decreases with time.</summary>
    int Price => SharedUtils.GetSpeedupCashCost(_data.FinishTime, SpeedupType.Expedition);

    public void SetData(Data data)
    {
        _data = data;
        foreach (var (state, part) in _parts)
            part.Object.Active = state == data.State;
        if (data.State == State.Running)
            _timer.range = TimeRange.FromEnd(data.FinishTime, data.Duration);
        ShowPrice();
        // Unfinished products are smaller and tinted blue, as if they were under water.
        _products.Refill(data.State switch
        {
            State.Ready => Enumerable.Range(0, data.Ready).Select(_ => CreateProduct(ReadySize, tint: 0)),
            State.Running => [CreateProduct(150, tint: .15f)],
            State.Waiting => [CreateProduct(130, tint: .38f)],
            _ => [],
        });
    }

    protected override void OnEnable() => OwnWhileEnabled(VornSchedule.EachSecond(ShowPrice));

    void ShowPrice()
    {
        // At the finish time, the price would be 0 until the screen shows the product as ready.
        if (_data.State == State.Running && !_data.FinishTime.Passed)
            SpeedupButton.Price = $"{Price}";
    }

    Image CreateProduct(float size, float tint)
    {
        var product = Icons.Image(_data.Item.GetIcon(), size);
        product.Color = Color.Lerp(Color.White, WaterTint, tint);
        return product;
    }

    /// <summary>Shows a tooltip about a free slot or a waiting product. Other slots explain themselves with their buttons.</summary>
    void Explain()
    {
        if (_data.State is State.Free or State.Waiting)
            _tooltip.Show(_tapArea.Rect, _data.State == State.Free ? EmptySlot : NextInQueue);
    }
}
