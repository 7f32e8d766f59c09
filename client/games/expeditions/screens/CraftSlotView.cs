using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>A slot in the queue of a workshop on an expedition. The slot is drawn as part of a water channel, with a timer and buttons below.</summary>
public sealed class CraftSlotView : UIComponent, IDataView<CraftSlotView.Data>
{
    public const float Width = 295, Height = 318;

    /// <summary>The vertical centres of the water channel and of the controls below it, in UI units from the top.</summary>
    const float Water = 96, Below = 274;

    static readonly Lkey EmptySlot = new("ExpeditionCraft.EmptySlot", "Free"), NextInQueue = new("ExpeditionCraft.NextInQueueKey", "Next");

    static readonly Color Deep = Color.Hex(0x7FB9CF);

    readonly ExpeditionFactoryScreen _screen;
    readonly Panel _things = new(), _tapArea = new() { With = [new TouchArea()] };
    readonly UIComponent _free = new Panel
    {
        With = [new ShapeImage { Shape = new PlateShape(Palette.White.Fade(.22f), 60) { Line = (Palette.White, 5), IsDashed = true }, TakesPointers = false }],
        Children = [new Glyph("add", 56) { Rect = { Anchor = Anchor.Center } }],
    };
    readonly Label _queued = Lettering.Plain("", 30, Palette.Mocha).Localized(NextInQueue).Centred();
    readonly Bar _bar = new(Tone.Sky, 40);
    readonly DisplayTimer _timer;
    readonly MessageTooltip _tooltip = new() { useClamp = false };
    Data _data;

    public CraftSlotView(ExpeditionFactoryScreen screen)
    {
        _screen = screen;
        Rect.Size = new(Width, Height);
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown) };
        _timer.Add(_bar.At(0, 0, 132, 40));
        CollectButton.Localized(GlobalKeys.Collect);
        CollectButton.Clicked = screen.TryCollectItems;
        SpeedupButton.Clicked = () => screen.TrySpeedup(Price);
        _tapArea.Object.Add(new Button { Clicked = Explain });
        this.Add(
            _things.At(0, 0, Width, 190),
            _free.Around(Width / 2, Water, 200, 128),
            _tapArea.Around(Width / 2, Water, 200, 128),
            _queued.Around(Width / 2, Below, Width - 20, 70),
            _timer.Around(70, Below, 132, 40),
            SpeedupButton.Around(216, Below, 146, 72),
            CollectButton.Around(Width / 2, Below, 262, 88),
            _tooltip);
    }

    /// <param name="Item">The product in the slot. Empty if the slot is free.</param>
    /// <param name="FinishTime">The time at which the product is finished. Null if the product isn't being made now.</param>
    /// <param name="Duration">How long it takes to make the product.</param>
    /// <param name="Ready">The number of finished products.</param>
    public readonly record struct Data(ItemStack Item, Timestamp FinishTime = default, Duration Duration = default, int Ready = 0)
    {
        public bool IsFree => !Item.exists;
    }

    public BlockButton CollectButton { get; } = new(Tone.Leaf) { FontSize = 38 };

    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30 };

    int Price => SharedUtils.GetSpeedupCashCost(_data.FinishTime, SpeedupType.Expedition);

    public void SetData(Data data)
    {
        _data = data;
        bool isRunning = !data.FinishTime.IsNull;
        _free.Object.Active = data.IsFree;
        CollectButton.Object.Active = data.Ready > 0;
        _timer.Object.Active = SpeedupButton.Object.Active = isRunning;
        _queued.Object.Active = !data.IsFree && data.Ready == 0 && !isRunning;
        if (isRunning)
            _timer.range = TimeRange.FromEnd(data.FinishTime, data.Duration);
        ShowPrice();
        _things.Object.DestroyChildren();
        if (!data.IsFree)
            ShowThings(data);
    }

    protected override void OnEnable() => OwnWhileEnabled(VornSchedule.EachSecond(ShowPrice));

    /// <summary>Shows a tooltip if the slot is free, or if its product isn't being made yet.</summary>
    void Explain()
    {
        if (_data is { Ready: 0, FinishTime.IsNull: true })
            _tooltip.Show(_tapArea.Rect, _data.IsFree ? EmptySlot : NextInQueue);
    }

    void ShowPrice()
    {
        if (!_data.FinishTime.IsNull && !_data.FinishTime.Passed)
            SpeedupButton.Price = $"{Price}";
    }

    /// <summary>Shows the products in the slot. Unfinished products are smaller and tinted blue.</summary>
    void ShowThings(Data data)
    {
        int count = Math.Max(1, data.Ready);
        float size = data.Ready > 0 ? 160 : data.FinishTime.IsNull ? 130 : 150, light = data.Ready > 0 ? 1 : data.FinishTime.IsNull ? .62f : .85f;
        for (int i = 0; i < count; i++)
        {
            var thing = Icons.Image(data.Item.GetIcon(), size);
            thing.Color = Color.Lerp(Deep, Color.White, light);
            _things.Add(thing.Around(Width / 2 + (i - (count - 1) / 2f) * 74, Water - 6));
        }
    }
}
