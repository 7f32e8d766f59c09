using Corvane.Modules;

namespace Corvane;

/// <summary>A chest that gives one random stack, preferably one that the player can use.</summary>
public class CargoportChest : DropTable
{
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
            // Don't merge Any and Where: IsEligible can open chests, which uses random numbers. Fewer calls would change all later random numbers.
            IReadOnlyList<CargoportDropTableItem> rows = items.Any(IsEligible) ? [.. items.Where(IsEligible)] : items;
            return rows.SelectItem();
        }

        static bool IsEligible(CargoportDropTableItem row)
        {
            var unmet = row.preRequisites?.GetRequirement();
            if (unmet is null)
                return true;
            // Compares whole stacks, so an order only counts if it needs exactly the amount that the chest gives.
            var stacks = Inventory.InstanceReadonly.ExpandAward(row.item, recursive: true).ToArray();
            return stacks.Intersect(Orderboard.InstanceReadonly.Required).Any() || stacks.Intersect(NextExpansionCost()).Any();
        }

        static ItemStack[] NextExpansionCost() =>
            ExpansionsConfig.Instance.farm.At(Expansions.InstanceReadonly.UnlockedExpansions.Count())?.cost ?? [];
    }

    public CargoportDropTableBlock block = new();

    public override IEnumerable<ItemStack> PossibleReward => block.items.Select(row => row.item);

    public override IEnumerable<ItemStack> Drop()
    {
        var rolled = new ItemStackCollection();
        rolled.Add(block.GetOneItem());
        return rolled;
    }
}
