namespace Corvane.Town;

/// <summary>A building without its own screen. A click shows the unmet requirements for building it, or does nothing if all are met.</summary>
public sealed class ScreenlessEntityBehaviour : CityBuildingBehaviour
{
    protected override Task OnTapBuilt() => slotData.GetRequirement(0) is { } missing ? OfferToBuild(missing) : Task.CompletedTask;

    protected override Task ShowBuildingScreen() => Task.CompletedTask;
}
