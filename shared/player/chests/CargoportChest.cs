using Corvane.Modules;

namespace Corvane;

/// <summary>A chest that gives one random stack, preferably one that the player can use.</summary>
public class CargoportChest : DropTable
{
    /// <summary>The rows from which the chest draws its stack. Some other chests have several such blocks.</summary>
    public class CargoportDropTableBlock
    {
        public class CargoportDropTableItem : DropTableItem
        {
            public BasicPrerequisites? preRequisites;
        }

        public CargoportDropTableItem[] items = [];

        /// <summary>
        /// Returns a random stack that the player can use: its requirements are met, or an order or the next expansion needs it. If
        /// there is none, returns any stack.
        /// </summary>
        public ItemStack GetOneItem()
        {
            // Both tests are needed although the second one seems to include the first: each of them draws random numbers, and fewer would change all
            // later random numbers of the player.
            bool canUseAny = items.Any(RollIsUsable);
            IReadOnlyList<CargoportDropTableItem> rows = canUseAny ? [.. items.Where(RollIsUsable)] : items;
            return rows.SelectItem();
        }

        /// <summary>Returns whether the player can use a stack now. If the stack is a chest, opens it on trial, which draws random numbers.</summary>
        static bool RollIsUsable(CargoportDropTableItem row)
        {
            bool isUnlocked = row.preRequisites?.GetRequirement() is null;
            if (isUnlocked)
                return true;
            var stacks = Inventory.InstanceReadonly.ExpandAward(row.item, recursive: true).ToArray();
            // Compares whole stacks, so an order only counts if it needs exactly the amount that the chest gives.
            return stacks.Intersect(Orderboard.InstanceReadonly.Required).Any() || stacks.Intersect(NextExpansionCost()).Any();
        }

        static ItemStack[] NextExpansionCost() =>
            ExpansionsConfig.Instance.farm.At(Expansions.InstanceReadonly.UnlockedExpansions.Count())?.cost ?? [];
    }

    public CargoportDropTableBlock block = new();

    public override IEnumerable<ItemStack> PossibleReward => block.items.Select(row => row.item);

    public override IEnumerable<ItemStack> Drop() => [block.GetOneItem()];
}
