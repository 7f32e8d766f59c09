using Corvane.Modules;

namespace Corvane;

/// <summary>A chest that gives one random stack, preferably one that the player can use.</summary>
public class CargoportChest : DropTable
{
    public CargoportDropTableBlock block = new();

    public override IEnumerable<ItemStack> PossibleReward => block.items.Select(row => row.item);

    public override IEnumerable<ItemStack> Drop() => [block.GetOneItem()];

    /// <summary>The stacks from which the chest chooses.</summary>
    public class CargoportDropTableBlock
    {
        public CargoportDropTableItem[] items = [];

        /// <summary>Chooses a stack by weight, from those that are unlocked or needed. If there are none, chooses from all.</summary>
        public ItemStack GetOneItem()
        {
            // IsNeeded can draw random numbers. Testing each stack only once would therefore change all later random numbers of the player. If only the
            // first test finds a stack, the second one leaves none, and the result is an empty stack.
            CargoportDropTableItem[] rows = items.Any(IsPreferred) ? [.. items.Where(IsPreferred)] : items;
            return rows.SelectItem();

            static bool IsPreferred(CargoportDropTableItem row) => row.IsUnlocked() || row.IsNeeded();
        }

        /// <summary>One of the stacks, with its weight.</summary>
        public class CargoportDropTableItem : DropTableItem
        {
            /// <summary>The level and population that unlock the stack. Null if it is always unlocked.</summary>
            public BasicPrerequisites? preRequisites;

            internal bool IsUnlocked() => preRequisites?.GetRequirement() is null;

            /// <summary>Returns whether an order or the next expansion of the farm needs the stack, in exactly this amount.</summary>
            internal bool IsNeeded()
            {
                // A chest is opened on trial, because its contents count. This uses up random numbers of the player.
                ItemStack[] contents = [.. Inventory.InstanceReadonly.ExpandAward(item, recursive: true)];
                int opened = Expansions.InstanceReadonly.UnlockedExpansions.Count();
                var expansionCost = ExpansionsConfig.Instance.farm.At(opened)?.cost ?? [];
                return contents.Intersect(Orderboard.InstanceReadonly.Required.Concat(expansionCost)).Any();
            }
        }
    }
}
