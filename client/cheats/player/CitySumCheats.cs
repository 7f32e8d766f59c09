using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>The base class of cheats that increase a total of the town, such as its population.</summary>
public abstract class CitySumCheats(string name, float weight) : BaseCheatWidget($"{name} cheats", weight)
{
    static readonly int[] Steps = [1, 10, 100];

    /// <summary>The value that the developer has typed but not applied yet. Otherwise null.</summary>
    int? _typed;

    protected abstract int Sum { get; }

    /// <summary>The part of the total that comes from cheats instead of buildings.</summary>
    protected abstract int Added { get; }

    protected abstract Cheat.AddPopulationOrProsperity CreateRequest();

    protected override void OnDraw(DebugGui gui)
    {
        int sum = Sum;
        using (gui.BeginHorizontalWithLabel(name, LabelWidth))
        {
            int target = gui.IntField(_typed ?? sum, FieldWidth);
            _typed = target == sum ? null : target;
            if (CheatButton(gui, "Set"))
                Add(target - sum, allowDecrease: false).Forget();
            foreach (int step in Steps)
                if (CheatButton(gui, $"+{step}"))
                    Add(step, allowDecrease: false).Forget();
        }
        if (Added < 1)
            return;
        using var row = gui.BeginHorizontalWithLabel($"{name} diff");
        gui.Text($"{Added}");
        if (CheatButton(gui, "Reset"))
            Add(-Added, allowDecrease: true).Forget();
    }

    async Task Add(int amount, bool allowDecrease)
    {
        if (amount > 0 || allowDecrease)
        {
            var request = CreateRequest();
            request.value = amount;
            await request;
        }
        _typed = null;
    }
}

public sealed class PopulationCheats() : CitySumCheats("Population", weight: 4)
{
    protected override int Sum => PlayerCity.InstanceReadonly.population;
    protected override int Added => Cheat.InstanceReadonly.population;
    protected override Cheat.AddPopulationOrProsperity CreateRequest() => new Cheat.AddPopulation();
}

public sealed class ProsperityCheats() : CitySumCheats("Prosperity", weight: 5)
{
    protected override int Sum => PlayerCity.InstanceReadonly.prosperity;
    protected override int Added => Cheat.InstanceReadonly.prosperity;
    protected override Cheat.AddPopulationOrProsperity CreateRequest() => new Cheat.AddProsperity();
}
