namespace Corvane;

// Analytics events about the farm: its land, its buildings and its dog.
public sealed partial class AnalyticsEvent
{
    /// <summary>The steps of the story about the dog. Analytics depend on the values.</summary>
    public enum FarmDogStatStep
    {
        QuestIconShowed = 0,
        QuestStarted = 1,
        DogTimerStarted = 2,
        DogUnlocked = 3,
        DogNameScreenShowed = 4,
        GotDogFirstReward = 5,
        DogHouseCutscene1Started = 6,
        DogHouseWindowShowed = 7,
        DogHouseCutscene2Started = 8,
        GotDogHouseReward = 9,
    }

    public static AnalyticsEvent DogProgress(FarmDogStatStep step) => Create(DetailType.DogProgress).AddData("step_id", (int)step);

    public static AnalyticsEvent FarmExpansionEnd(ExpansionData expansion, ExpansionId id, int totalExpansions) =>
        Create(DetailType.FarmExpansionEnd)
            .AddData("position", Position(expansion.rect.x, expansion.rect.y))
            .AddData("id", (int)id)
            .AddData("source_extra", totalExpansions);

    public static AnalyticsEvent FarmBuildingLocation(PlayerEntityData building, ITransactionItem shopItem, float x, float y) =>
        Create(DetailType.FarmBuildingLocation).AddPosition(building, shopItem, x, y);

    public static AnalyticsEvent FarmBuildingReturn(PlayerEntityData building, ITransactionItem shopItem, float x, float y) =>
        Create(DetailType.FarmBuildingReturn).AddPosition(building, shopItem, x, y);

    public static AnalyticsEvent BarnFullWindow(int barnLevel, LocationType? location = null) =>
        Create(DetailType.BarnFullWindow, location).AddData("source_extra", barnLevel);

    /// <summary>Creates the analytics event to send when the player has built or removed roads on the farm.</summary>
    /// <param name="removed">Whether the roads were removed.</param>
    /// <param name="level">The type of road.</param>
    /// <param name="positions">The cells of the roads: x and y of the first cell, then those of the next one, and so on.</param>
    public static AnalyticsEvent BuildFarmRoad(bool removed, int level, int[] positions) =>
        Create(DetailType.BuildFarmRoad)
            .AddData("source_extra", level)
            .AddData("result", removed ? "removed" : "builded")
            .AddData("details", Serialization.SerializeToString(positions));

    static string Position(float x, float y) => FormattableString.Invariant($$"""{"x":{{x}}, "y":{{y}}}""");

    AnalyticsEvent AddPosition(PlayerEntityData building, ITransactionItem shopItem, float x, float y) =>
        AddData("item_id", building.itemId)
            .AddData("source_id", shopItem.ItemId)
            .AddData("source_extra", shopItem.FileId)
            .AddData("position", Position(x, y));
}
