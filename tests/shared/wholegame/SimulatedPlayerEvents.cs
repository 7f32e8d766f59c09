using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays the town week for the simulated player <see cref="SimulatedPlayer"/>, and collects its awards.</summary>
/// <remarks>The static members tell the other parts of the player what brings points.</remarks>
sealed class SimulatedPlayerEvents
{
    static readonly CoreEventPromoData Week = ContentFiles.Get<CoreEventPromoData>("townWeek");

    /// <summary>Whether upgrades wait for a later day of the running town week, on which they give points.</summary>
    public static bool SavesForBuilding => Promotions.InstanceReadonly.progress[Week] is CoreEventPromoProgress running
        && running.CurrentArticleIndex < Array.FindIndex(Week.dayData, day => day is CoreEventBuilderDayData);

    /// <summary>Returns whether this is a factory recipe that gives points in the town week today.</summary>
    public static bool IsWorkOfTheDay(RecipeData recipe) => recipe.ItemSource == ItemSource.Factory
        && CoreEventBehaviour.Factory.CalculatePoints(recipe, 1) + CoreEventBehaviour.Recycle.CalculatePoints(recipe, 1) > 0;

    /// <summary>Returns the next request that starts the town week, collects its awards or ends it. Null if none is possible now.</summary>
    public RequestBase? PlayTownWeek()
    {
        if (Promotions.InstanceReadonly.progress[Week] is not CoreEventPromoProgress running)
        {
            bool canStart = Week.GetRequirement(Week.NearestSchedule.id) is null;
            return canStart ? new Promotions.StartPromo { data = Week } : null;
        }
        // When the time is up, the player first receives all remaining awards. Only then can the week be completed.
        if (running.NeedSummarize)
            return new Promotions.SummarizeEvent { data = Week };
        if (running.CanComplete)
            return new Promotions.CompletePromo { data = Week };
        return running.CanTakeReward ? new Promotions.SummarizeCoreEventAwards() : null;
    }
}
