using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>The base class of cheats that increase a total of the town, such as its population.</summary>
/// <param name="getAdded">Returns the part of the total that comes from cheats instead of buildings.</param>
/// <param name="createRequest">Creates the request that adds an amount to the total.</param>
public abstract class CitySumCheats(
    string name, float weight, Func<int> getSum, Func<int> getAdded, Func<int, Cheat.AddPopulationOrProsperity> createRequest)
    : BaseCheatWidget($"{name} cheats", weight)
{
    static readonly int[] Steps = [1, 10, 100];

    /// <summary>The value that the developer has typed but not applied yet. Otherwise null.</summary>
    int? _typed;

    protected override void OnDraw(DebugGui gui)
    {
        int sum = getSum(), added = getAdded();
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
        if (added < 1)
            return;
        using var row = gui.BeginHorizontalWithLabel($"{name} diff");
        gui.Text($"{added}");
        if (CheatButton(gui, "Reset"))
            Add(-added, allowDecrease: true).Forget();
    }

    async Task Add(int amount, bool allowDecrease)
    {
        if (amount > 0 || allowDecrease)
            await createRequest(amount);
        _typed = null;
    }
}

public sealed class PopulationCheats() : CitySumCheats(
    "Population", weight: 4, () => PlayerCity.InstanceReadonly.population, () => Cheat.InstanceReadonly.population,
    amount => new Cheat.AddPopulation { value = amount });

public sealed class ProsperityCheats() : CitySumCheats(
    "Prosperity", weight: 5, () => PlayerCity.InstanceReadonly.prosperity, () => Cheat.InstanceReadonly.prosperity,
    amount => new Cheat.AddProsperity { value = amount });
