using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>The base class of cheats that increase a total of the town, such as its population. Only what they have added can be taken away again.</summary>
public abstract class CitySumCheats(string name, float weight) : BaseCheatWidget($"{name} cheats", weight)
{
    /// <summary>The total that the developer has typed but not applied yet. Otherwise null.</summary>
    int? _typed;

    /// <summary>The current total, and the part of it that cheats have added.</summary>
    protected abstract (int Total, int FromCheats) Sum { get; }

    /// <summary>Creates the request that adds an amount to the total. A negative amount takes away what cheats have added.</summary>
    protected abstract Cheat.AddPopulationOrProsperity CreateRequest(int amount);

    protected override void OnDraw(DebugGui gui)
    {
        var (total, fromCheats) = Sum;
        DrawNumber(gui, name, ref _typed, total, steps: [1, 10, 100], IncreaseTo);
        if (fromCheats < 1)
            return;
        using var row = gui.BeginHorizontalWithLabel($"{name} diff");
        gui.Text($"{fromCheats}");
        if (CheatButton(gui, "Reset"))
            Add(-fromCheats).Forget();
    }

    /// <summary>Increases the total to the given one. If that is lower, the total stays the same, and the field shows it again.</summary>
    Task IncreaseTo(int target) => Add(Math.Max(0, target - Sum.Total));

    /// <summary>Changes the total by an amount. Then discards the typed number, so that the field shows the new total.</summary>
    async Task Add(int amount)
    {
        if (amount != 0)
            await CreateRequest(amount);
        _typed = null;
    }
}

public sealed class PopulationCheats() : CitySumCheats("Population", weight: 4)
{
    protected override (int Total, int FromCheats) Sum => (PlayerCity.InstanceReadonly.population, Cheat.InstanceReadonly.population);
    protected override Cheat.AddPopulationOrProsperity CreateRequest(int amount) => new Cheat.AddPopulation { value = amount };
}

public sealed class ProsperityCheats() : CitySumCheats("Prosperity", weight: 5)
{
    protected override (int Total, int FromCheats) Sum => (PlayerCity.InstanceReadonly.prosperity, Cheat.InstanceReadonly.prosperity);
    protected override Cheat.AddPopulationOrProsperity CreateRequest(int amount) => new Cheat.AddProsperity { value = amount };
}
