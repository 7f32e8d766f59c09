using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the player's energy for expeditions, its limit and the time until the next refill. A click opens a tooltip that sells energy.</summary>
public sealed class ExpeditionEnergyCount : InventoryCountWidget
{
    readonly TimeLabel _time = new("", Palette.Cocoa, 24);
    readonly Pill _refill;

    /// <summary>Updates the counter when the player gets the next unit of energy. Each update starts it again, also when the counter becomes visible.</summary>
    Timer? _accumulationTimer;

    public ExpeditionEnergyCount() : base("expeditionEnergy", 330)
    {
        _refill = new(40, Lettering.Plain("+1", 24), _time)
        {
            Color = Palette.Butter,
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, .5f) }, Position = new(66, -26) }
        };
        Object.AddChild(_refill);
        Counter.HasPlus = Counter.IsBestFull = true;
        Counter.Clicked = ShowBuyEnergyTooltip;
        Counter.PlusClicked = () => ScreenController.Screen<ExpeditionEnergyScreen>().Show().Forget();
    }

    /// <summary>The tooltip that sells energy, or null if it has never been opened.</summary>
    public BuyEnergyTooltip? Tooltip { get; private set; }

    protected override ItemStack TargetStack => ItemStack.ExpeditionEnergy(1);

    protected override int Amount => Math.Max(0, Module.expeditionEnergy + FakeInventory.GetCurrencyAdjustment(CurrencyType.ExpeditionEnergy));

    /// <summary>Items that turn into energy fly to this counter, too.</summary>
    public override bool IsTarget(ItemStack stack) => base.IsTarget(stack) || stack.stackType == StackType.ExpeditionPowerItem;

    public void ShowBuyEnergyTooltip()
    {
        Tooltip ??= Object.GetAbove<UIScreen>()!.Object.AddChild(new BuyEnergyTooltip());
        Tooltip.Show(Rect);
    }

    protected override void OnDisable() => _accumulationTimer?.Stop();

    protected override void UpdateData()
    {
        base.UpdateData();
        var energy = Module.currency[CurrencyType.ExpeditionEnergy];
        Counter.Limit = $"/{energy.GetLimit()}";
        Counter.Level = Math.Clamp(Amount / (float)energy.GetLimit(), 0, 1);
        ShowRefill(energy.IsFilled ? null : energy.Updated + energy.GetAccumulationDuration());
        if (Tooltip is { Object.Active: true })
            Tooltip.UpdateView();
    }

    /// <param name="next">The time of the next refill, or null if the limit is reached.</param>
    void ShowRefill(Timestamp? next)
    {
        _refill.Object.Active = next != null;
        if (next is { } time)
            _time.Localized(new LTimeLeft(time));
        Timer.SetTimeout(ref _accumulationTimer, Invalidate, next);
    }
}
