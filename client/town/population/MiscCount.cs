using Corvane.Gui.Shell;

namespace Corvane.Gui.Town;

/// <summary>A counter for a value that isn't an item or a currency, such as the population.</summary>
public sealed class MiscCount : CounterWidget<PlayerCity>
{
    static readonly Dictionary<Types, View> Views = new()
    {
        [Types.Population] = new("population", () => GetShown(Module.population, StackType.Population), StackType.Population, HasTooltip: true),
        [Types.Level] = new("exp", () => $"{Wallet.level}", HasBar: true),
        [Types.CurrentPopulation] = new("population", () => ""),
        [Types.Prosperity] = new("prosperity", () => GetShown(Module.prosperity, StackType.Prosperity), StackType.Prosperity),
        [Types.CurrentExp] = new("exp", () => $"{Wallet.experience:N0}", HasBar: true),
        [Types.MaxExp] = new("exp", () => $"/{Wallet.MaxExperienceAtCurrentLevel:N0}"),
        [Types.CurrentLevel] = new("exp", () => $"{Wallet.level}"),
    };

    readonly View _view;
    readonly Counter _counter;

    public MiscCount(Types type, float width)
    {
        _view = Views[type];
        _counter = new Counter(_view.Icon, width);
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
        if (_view.HasTooltip)
            AddTooltip();
    }

    /// <summary>What a counter can show. The bar of some types shows the progress to the player's next level.</summary>
    public enum Types
    {
        Population = 0,
        Level = 2, // The player's level, with the bar.
        CurrentPopulation = 3, // Only the icon, without a number.
        Prosperity = 4,
        CurrentExp = 5, // The player's experience, with the bar.
        MaxExp = 6, // The experience at which the next level begins. The text has a slash, so that it can follow CurrentExp: "20/100".
        CurrentLevel = 7, // The player's level, without the bar.
    }

    protected override Image Picture => _counter.Picture;

    static Inventory Wallet => Inventory.InstanceReadonly;

    public override bool IsTarget(ItemStack stack) => stack.stackType == _view.Reward;

    protected override void UpdateData()
    {
        _counter.Text = _view.GetText();
        if (_view.HasBar)
            _counter.Level = Wallet.experience / (float)Wallet.MaxExperienceAtCurrentLevel;
    }

    /// <summary>Returns the amount that the counter shows. Rewards that still fly to it are left out.</summary>
    static string GetShown(int amount, StackType reward) => $"{amount + FakeInventory.GetAdjustment(reward, 0):N0}";

    /// <summary>Adds a tooltip below the counter, which a click opens.</summary>
    void AddTooltip()
    {
        // The tooltip extends only a little beyond the counter's left edge, because narrow windows end there.
        const float overhang = 44, gap = 34;
        var tooltip = new HudPopulationTooltip
        {
            TailFrom = new(.3f, 1),
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, 1) }, Position = new(-overhang, -gap) }
        };
        _counter.Clicked = () => tooltip.Show(_counter.Rect, null);
        Object.AddChild(tooltip);
    }

    /// <summary>How a counter shows a type, and which rewards fly to it.</summary>
    sealed record View(string Icon, Func<string> GetText, StackType? Reward = null, bool HasBar = false, bool HasTooltip = false);
}
