using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the player's energy for expeditions, its limit, and the time until the player gets another unit.</summary>
/// <remarks>The player can also buy energy: a click on the counter opens a tooltip with a few offers, and the plus sign opens a shop.</remarks>
public sealed class ExpeditionEnergyCount : ResourceCount
{
    readonly TimeLabel _time = new("", Palette.Cocoa, 24);

    /// <summary>The plate below the counter, with the time until the next unit. Hidden while the energy is at its limit.</summary>
    readonly Pill _refill;

    /// <summary>Updates the counter when the player gets the next unit. Each update starts it again, also when the counter becomes visible.</summary>
    Timer? _accumulationTimer;

    public ExpeditionEnergyCount() : base(ItemStack.ExpeditionEnergy(1), width: 330)
    {
        _refill = new(40, Lettering.Plain("+1", 24), _time) { Color = Palette.Butter };
        this.Add(_refill.In(Anchor.BottomLeft with { Pivot = new(0, 1) }, new(66, 6, 0, 0)));
        // A full counter is good here, so it shows no warning.
        Counter.IsBestFull = true;
        Counter.HasPlus = true;
        Counter.Clicked = ShowBuyEnergyTooltip;
        Counter.PlusClicked = () => ScreenController.Screen<ExpeditionEnergyScreen>().Show().Forget();
    }

    /// <summary>The tooltip that sells energy, or null if it has never been opened.</summary>
    public BuyEnergyTooltip? Tooltip { get; private set; }

    /// <summary>Returns whether a reward flies to this counter: energy, or food that turns into energy.</summary>
    public override bool IsTarget(ItemStack stack) => base.IsTarget(stack) || stack.stackType == StackType.ExpeditionPowerItem;

    /// <summary>Opens the tooltip that sells energy. Also called when the player has too little energy for an action.</summary>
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
        int limit = energy.GetLimit();
        Counter.Limit = $"/{limit}";
        Counter.Level = Math.Clamp(Amount / (float)limit, 0, 1);
        ShowRefill(energy.IsFilled ? null : energy.Updated + energy.GetAccumulationDuration());
        if (Tooltip is { Object.Active: true })
            Tooltip.UpdateView();
    }

    /// <param name="next">The time at which the player gets the next unit, or null if the energy is at its limit.</param>
    void ShowRefill(Timestamp? next)
    {
        _refill.Object.Active = next != null;
        if (next is { } time)
            _time.Localized(new LTimeLeft(time));
        Timer.SetTimeout(ref _accumulationTimer, Invalidate, next);
    }
}
