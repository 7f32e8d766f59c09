using Corvane.Gui.Shell;

namespace Corvane.Gui.Town;

/// <summary>A counter for a value that isn't an item or a currency, such as the population.</summary>
public sealed class MiscCount : CounterWidget<PlayerCity>
{
    readonly Counter _counter;
    readonly Types _type;

    public enum Types
    {
        Population = 0,
        Level = 2,

        /// <summary>Unlike <see cref="Population"/>, shows only the icon, without the number.</summary>
        CurrentPopulation = 3,
        Prosperity = 4,
        CurrentExp = 5,
        MaxExp = 6,
        CurrentLevel = 7,
    }

    public MiscCount(Types type, float width)
    {
        _type = type;
        _counter = new Counter(GetIcon(type), width);
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
        if (type != Types.Population)
            return;
        // The tooltip is below the counter and points at it. It extends only a little to the left, because narrow windows end there.
        var tooltip = new HudPopulationTooltip
        {
            position = TooltipPosition.Bottom,
            TailFrom = new(.3f, 1),
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, 1) }, Position = new(-44, -34) }
        };
        _counter.Clicked = () => tooltip.Show(_counter.Rect, null);
        Object.AddChild(tooltip);
    }

    protected override Image Picture => _counter.Picture;

    public override bool IsTarget(ItemStack stack) => _type switch
    {
        Types.Population => stack.stackType == StackType.Population,
        Types.Prosperity => stack.stackType == StackType.Prosperity,
        _ => false,
    };

    static string GetIcon(Types type) => type switch
    {
        Types.Population or Types.CurrentPopulation => "population",
        Types.Prosperity => "prosperity",
        _ => "exp",
    };

    protected override void UpdateData()
    {
        var (city, wallet) = (PlayerCity.InstanceReadonly, Inventory.InstanceReadonly);
        if (city == null)
            return;
        _counter.Text = _type switch
        {
            Types.Population => $"{city.population + FakeInventory.GetAdjustment(StackType.Population, 0):N0}",
            Types.Prosperity => $"{city.prosperity + FakeInventory.GetAdjustment(StackType.Prosperity, 0):N0}",
            Types.Level or Types.CurrentLevel => $"{wallet.level}",
            Types.CurrentExp => $"{wallet.experience:N0}",
            Types.MaxExp => $"/{wallet.MaxExperienceAtCurrentLevel:N0}",
            _ => "",
        };
        if (_type is Types.Level or Types.CurrentExp)
            _counter.Level = wallet.experience / (float)wallet.MaxExperienceAtCurrentLevel;
    }
}
