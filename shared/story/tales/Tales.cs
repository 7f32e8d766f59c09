namespace Corvane.Modules;

/// <summary>The player's way through the tales.</summary>
[ModuleVersion(1)]
public sealed partial class Tales : Module<Tales>
{
    public bool IsComplete(TaleData tale) => false;

    /// <summary>Counts the tale as told.</summary>
    public void SkipTale(TaleData tale) { }

    /// <summary>What somebody adds to the reward of an order while a tale is told.</summary>
    public ItemStack GetReward(Order order) => ItemStack.None;
}
