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
    }

    public CargoportDropTableBlock block = new();

    public override IEnumerable<ItemStack> PossibleReward => throw new NotImplementedException();
    public override IEnumerable<ItemStack> Drop() => throw new NotImplementedException();
}
