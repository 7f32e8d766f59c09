/*
 * Shows the population straight from the profile, without the fake inventory's adjustment that
 * `MiscCount` adds, and isn't a target for flying stacks.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>How many people live in the town.</summary>
public sealed class PopulationCount : ProfileWidget<PlayerCity>
{
    readonly Counter _counter = new("farmHouse1", 164);

    public PopulationCount()
    {
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    protected override void UpdateData() => _counter.Text = $"{Module.population}";
}
