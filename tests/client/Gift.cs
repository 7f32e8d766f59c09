using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Gives the player something, or takes it away when the amount is below zero.</summary>
public sealed class Gift : Module<Inventory>.Request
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
