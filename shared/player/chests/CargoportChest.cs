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

        /// <summary>Draws a stack by weight, from those that are unlocked or needed. If there are none, draws from all.</summary>
        public ItemStack GetOneItem()
        {
            CargoportDropTableItem[] useful = [.. items.Where(row => row.IsUnlocked || IsNeeded(row.item))];
            return (useful.Length > 0 ? useful : items).SelectItem();
        }

        /// <summary>Returns whether an order or the farm's next expansion needs the stack, in exactly this amount.</summary>
        static bool IsNeeded(ItemStack stack)
        {
            int opened = Expansions.InstanceReadonly.UnlockedExpansions.Count();
            var nextExpansion = ExpansionsConfig.Instance.farm.At(opened);
            var needed = Orderboard.InstanceReadonly.Required.Concat(nextExpansion?.cost ?? []);
            // If the stack is another chest, its random contents count.
            var contents = Inventory.InstanceReadonly.ExpandAward(stack, recursive: true);
            return needed.Intersect(contents).Any();
        }

        /// <summary>One of the stacks, with its weight.</summary>
        public class CargoportDropTableItem : DropTableItem
        {
            /// <summary>The level and population that unlock the stack. Null if it is always unlocked.</summary>
            public BasicPrerequisites? preRequisites;

            internal bool IsUnlocked => preRequisites is null || preRequisites.GetRequirement().Satisfied();
        }
    }
}
