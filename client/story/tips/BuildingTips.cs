using Corvane.Farm;

namespace Corvane.Story;

/// <summary>Suggests buying a building that the player can afford but doesn't have.</summary>
public class TipBuildBuilding(TipData data, BuildingData building, LString text) : Tip(data)
{
    /// <summary>The index for <see cref="PlayerEntityData.GetPerInstanceData"/> that means the next copy to buy.</summary>
    const int NextCopy = -1;

    public override bool CanShow => Inventory.InstanceReadonly.level >= building.Level
        && GameScenePlayerMap.Get()?.GetEntity(building.itemId) == null
        && Inventory.InstanceReadonly.Enough(building.GetPerInstanceData(NextCopy).shopCost)
        && ShopData.Instance.IsOnSale(building);

    public override Task Show() => ShowAtCrossroad(text);
}
