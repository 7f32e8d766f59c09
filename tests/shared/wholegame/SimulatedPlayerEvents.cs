using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays the town week for the simulated player <see cref="SimulatedPlayer"/>, and collects its awards.</summary>
sealed class SimulatedPlayerEvents
{
    static readonly CoreEventPromoData Week = ContentFiles.Get<CoreEventPromoData>("townWeek");

    /// <summary>Returns whether this is a factory recipe that gives points in the town week today, and the barn has room for its product.</summary>
    public static bool IsWorkOfTheDay(RecipeData recipe) => Inventory.InstanceReadonly.storage < Inventory.InstanceReadonly.storageLimit * 3 / 4
        && recipe.ItemSource == ItemSource.Factory
        && CoreEventBehaviour.Factory.CalculatePoints(recipe, 1) + CoreEventBehaviour.Recycle.CalculatePoints(recipe, 1) > 0;

    /// <summary>Whether upgrades wait for a later day of the running town week, on which they give points.</summary>
    public static bool SavesForBuilding => Promotions.InstanceReadonly.progress[Week] is CoreEventPromoProgress running
        && running.CurrentArticleIndex < Array.FindIndex(Week.dayData, day => day is CoreEventBuilderDayData);

    public RequestBase? PlayTownWeek()
    {
        if (Promotions.InstanceReadonly.progress[Week] is not CoreEventPromoProgress running)
            return Week.GetRequirement(Week.NearestSchedule.id) ? null : new Promotions.StartPromo { data = Week };
        if (running.NeedSummarize)
            return new Promotions.SummarizeEvent { data = Week };
        if (running.CanComplete)
            return new Promotions.CompletePromo { data = Week };
        return running.CanTakeReward ? new Promotions.SummarizeCoreEventAwards() : null;
    }
}
