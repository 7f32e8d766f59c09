using Corvane.Town;

namespace Corvane.Games;

/// <summary>The yard where the goods are sorted.</summary>
public sealed class GarbageTruckEntityBehaviour : CityBuildingBehaviour
{
    protected override Task ShowBuildingScreen() => isBuilt && Missing is null ? base.ShowBuildingScreen() : OfferToBuild();
}
