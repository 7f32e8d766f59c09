namespace Corvane;

/// <summary>The order on which players learn to remove one.</summary>
public class DeleteMeOrderGenerator : OrderBoardGenerator
{
    public RangeInt levelRange;
    public ItemStack[] required = [];
    public CharacterData character = null!;
    public CityBuildingSlotData building = null!;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.DeleteMe;
}
