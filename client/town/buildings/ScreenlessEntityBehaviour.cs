namespace Corvane.Town;

/// <summary>A building without a screen of its own. It only tells what it waits for.</summary>
public sealed class ScreenlessEntityBehaviour : CityBuildingBehaviour
{
    protected override Task OnTapBuilt() => slotData.GetRequirement(0) is { } missing ? OfferToBuild(missing) : Task.CompletedTask;

    protected override Task ShowBuildingScreen() => Task.CompletedTask;
}
