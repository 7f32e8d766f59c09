using Corvane.Gui.Shell;

namespace Corvane.Gui.Town;

/// <summary>A counter for a value that isn't an item or a currency, such as the population.</summary>
public sealed class MiscCount : CounterWidget<PlayerCity>
{
    static readonly Dictionary<Types, View> Views = new()
    {
        [Types.Population] = new("population", () => GetShown(Module.population, StackType.Population), StackType.Population, HasTooltip: true),
        [Types.Level] = new("exp", () => $"{Wallet.level}", HasBar: true),
        // Only the picture, without a number.
        [Types.CurrentPopulation] = new("population", () => ""),
        [Types.Prosperity] = new("prosperity", () => GetShown(Module.prosperity, StackType.Prosperity), StackType.Prosperity),
        [Types.CurrentExp] = new("exp", () => $"{Wallet.experience:N0}", HasBar: true),
        [Types.MaxExp] = new("exp", () => $"/{Wallet.MaxExperienceAtCurrentLevel:N0}"),
        [Types.CurrentLevel] = new("exp", () => $"{Wallet.level}"),
    };

    readonly Types _type;
    readonly Counter _counter;

    public MiscCount(Types type, float width)
    {
        _type = type;
        _counter = new Counter(Current.Icon, width);
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
        if (Current.HasTooltip)
            AddTooltip();
    }

    /// <summary>What a counter can show. <see cref="Views"/> tells how similar types differ.</summary>
    public enum Types
    {
        Population = 0,
        Level = 2,
        CurrentPopulation = 3,
        Prosperity = 4,
        CurrentExp = 5,
        MaxExp = 6,
        CurrentLevel = 7,
    }

    protected override Image Picture => _counter.Picture;

    View Current => Views[_type];

    static Inventory Wallet => Inventory.InstanceReadonly;

    public override bool IsTarget(ItemStack stack) => stack.stackType == Current.Reward;

    protected override void UpdateData()
    {
        _counter.Text = Current.GetText();
        if (Current.HasBar)
            _counter.Level = Wallet.experience / (float)Wallet.MaxExperienceAtCurrentLevel;
    }

    /// <summary>Returns the amount that the counter shows. Rewards that still fly to it are left out.</summary>
    static string GetShown(int amount, StackType reward) => $"{amount + FakeInventory.GetAdjustment(reward, 0):N0}";

    /// <summary>Adds a tooltip below the counter, which a click opens. It extends only a little to the left, because narrow windows end there.</summary>
    void AddTooltip()
    {
        var tooltip = new HudPopulationTooltip
        {
            TailFrom = new(.3f, 1),
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, 1) }, Position = new(-44, -34) }
        };
        _counter.Clicked = () => tooltip.Show(_counter.Rect, null);
        Object.AddChild(tooltip);
    }

    /// <summary>What a counter shows, and which rewards fly to it. The bar shows the progress to the player's next level.</summary>
    sealed record View(string Icon, Func<string> GetText, StackType? Reward = null, bool HasBar = false, bool HasTooltip = false);
}
