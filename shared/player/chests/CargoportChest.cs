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

        /// <summary>Draws a stack by weight, from those that the player can use. If there are none, draws from all.</summary>
        public ItemStack GetOneItem()
        {
            // Never reuse the first results: the second test can draw random numbers, too. Without it, all later draws of the player would change.
            // If only the first test finds a useful stack, no rows are left, and the result is an empty stack.
            bool isAnyUseful = items.Any(row => row.DrawIsUseful());
            CargoportDropTableItem[] rows = isAnyUseful ? [.. items.Where(row => row.DrawIsUseful())] : items;
            return rows.SelectItem();
        }

        /// <summary>One of the stacks, with its weight.</summary>
        public class CargoportDropTableItem : DropTableItem
        {
            /// <summary>The level and population that unlock the stack. Null if it is always unlocked.</summary>
            public BasicPrerequisites? preRequisites;

            /// <summary>Returns whether the stack is unlocked, or needed for an order or the farm's next expansion, in exactly this amount.</summary>
            /// <remarks>If a locked stack is a chest, its contents count. They are drawn at random, so the next call can return something else.</remarks>
            internal bool DrawIsUseful()
            {
                bool isUnlocked = preRequisites?.GetRequirement() is null;
                if (isUnlocked)
                    return true;
                ItemStack[] contents = [.. Inventory.InstanceReadonly.ExpandAward(item, recursive: true)];
                int opened = Expansions.InstanceReadonly.UnlockedExpansions.Count();
                var expansionCost = ExpansionsConfig.Instance.farm.At(opened)?.cost ?? [];
                return contents.Intersect(Orderboard.InstanceReadonly.Required.Concat(expansionCost)).Any();
            }
        }
    }
}
