using Corvane.Modules;

namespace Corvane;

/// <summary>Gives one row of a table, some of whose rows are for players who can use them.</summary>
public class CargoportChest : DropTable
{
    public class CargoportDropTableBlock
    {
        public class CargoportDropTableItem : DropTableItem
        {
            public BasicPrerequisites? preRequisites;
        }

        public CargoportDropTableItem[] items = [];

        /// <summary>One of the rows that the player can use; of all when there is none.</summary>
        public ItemStack GetOneItem()
        {
            // The test may open chests, which draws on the player's generator. It runs up to the first row that passes
            // and then once more for each row, on both sides alike.
            IReadOnlyList<CargoportDropTableItem> rows = items.Any(IsEligible) ? [.. items.Where(IsEligible)] : items;
            int sumWeight = 0;
            return rows.SelectItem(ref sumWeight);
        }

        static bool IsEligible(CargoportDropTableItem row)
        {
            if (row.preRequisites?.GetRequirement() is null)
                return true;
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
