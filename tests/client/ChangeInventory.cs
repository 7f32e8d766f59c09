using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Adds items and currencies to the player's inventory, or removes them if their amount is negative.</summary>
public sealed class ChangeInventory : Module<Inventory>.Request
{
    public ItemStack[] stacks = [];

    protected override void Process(Inventory inventory)
    {
        foreach (var stack in stacks)
            if (stack.amount < 0)
                inventory.Spend(stack.WithAmount(-stack.amount), TransactionSource.MiniGameMarket);
            else
                inventory.Award(stack, checkStorage: false, TransactionSource.MiniGameMarket);
    }
}
