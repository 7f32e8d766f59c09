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

        /// <summary>Chooses a stack by weight, from those that the player can use. If there are none, chooses from all.</summary>
        public ItemStack GetOneItem()
        {
            // TryOut draws random numbers. Calling it only once for each row would therefore change all later random numbers of the player. If only the
            // first call finds a stack that the player can use, the second one leaves no rows, and the result is an empty stack.
            bool canUseAny = items.Any(row => row.TryOut());
            IReadOnlyList<CargoportDropTableItem> rows = canUseAny ? [.. items.Where(row => row.TryOut())] : items;
            return rows.SelectItem();
        }

        /// <summary>One of the stacks, with its weight.</summary>
        public class CargoportDropTableItem : DropTableItem
        {
            /// <summary>The level and population from which the player can use the stack. Null if everybody can.</summary>
            public BasicPrerequisites? preRequisites;

            /// <summary>Returns whether the player can use the stack already, or needs it now.</summary>
            /// <remarks>Can open a chest on trial. That draws random numbers, so the next call can have another result.</remarks>
            internal bool TryOut()
            {
                bool isUnlocked = preRequisites?.GetRequirement() is null;
                return isUnlocked || IsNeeded([.. Inventory.InstanceReadonly.ExpandAward(item, recursive: true)]);
            }

            /// <summary>Returns whether an order or the next expansion of the farm needs one of the stacks, in exactly this amount.</summary>
            static bool IsNeeded(ItemStack[] stacks)
            {
                int opened = Expansions.InstanceReadonly.UnlockedExpansions.Count();
                var expansionCost = ExpansionsConfig.Instance.farm.At(opened)?.cost ?? [];
                return stacks.Intersect(Orderboard.InstanceReadonly.Required.Concat(expansionCost)).Any();
            }
        }
    }
}
