using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>The mayor takes part in every town week, takes its awards and lets it end.</summary>
sealed class MayorsEvents
{
    static readonly CoreEventPromoData Week = ContentFiles.Get<CoreEventPromoData>("townWeek");

    /// <summary>The town week rewards it today, so it is made even if nobody asks for it.</summary>
    public static bool IsWorkOfTheDay(RecipeData recipe) => Inventory.InstanceReadonly.storage < Inventory.InstanceReadonly.storageLimit * 3 / 4
        && recipe.ItemSource == ItemSource.Factory
        && CoreEventBehaviour.Factory.CalculatePoints(recipe, 1) + CoreEventBehaviour.Recycle.CalculatePoints(recipe, 1) > 0;

    /// <summary>Improvements wait for the day of the builders, if it is near.</summary>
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
