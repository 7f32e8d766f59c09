/*
 * Hands single actions straight to quest steps, without a player or a running quest. The tests
 * pass a step and an action to Count, which captures the action into a new QuestStepProgress, so
 * nothing carries over from one call to the next.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks which actions the tasks of quests count.</summary>
public class QuestTaskTests
{
    static readonly ItemStack Coins = ItemStack.Money(3);

    [Fact]
    public void SoldItemsDoNotCountAsUsed()
    {
        var use = new TrackItemSpentStep { targetItem = Coins };
        // The result is 4 although the target stack holds 3, so the amount comes from the action
        // and isn't capped by the step.
        Assert.Equal(4, Count(use, new(Coins.WithAmount(4), itemSold: false)));
        Assert.Equal(0, Count(use, new(Coins, itemSold: true)));
    }

    [Fact]
    public void OnlyTheNamedItemCountsAsIncome()
    {
        var earn = new EarnResourcesStep { stack = Coins };
        Assert.Equal(5, Count(earn, new(ItemStack.Money(5), TransactionSource.Cheat)));
        Assert.Equal(0, Count(earn, new(ItemStack.Cash(4), TransactionSource.Cheat)));
    }

    [Fact]
    public void PointsCountOnlyInWonRaces()
    {
        var getPoints = new MinigameLevelCompleteStep { trigger = Quests.MinigameQuestTrigger.MinigameGetPoints };
        Assert.Equal(70, Count(getPoints, new(score: 70, finishedOnFirstTry: false, raceIsWon: true)));
        // Even a first try brings no points when the race is lost.
        Assert.Equal(0, Count(getPoints, new(score: 70, finishedOnFirstTry: true, raceIsWon: false)));
    }

    [Fact]
    public void VictoryAtTheSecondAttemptDoesNotCountAsOneAtTheFirst()
    {
        var winAtOnce = new MinigameLevelCompleteStep { completeOnFirstTry = true };
        Assert.Equal(0, Count(winAtOnce, new(score: 70, finishedOnFirstTry: false, raceIsWon: true)));
    }

    [Fact]
    public void RecipesCountEachUnitThatTheyUse()
    {
        var wheat = GlobalConfigs.Instance.items.wheat;
        var useWheat = new StartRecipeStep { type = StartRecipeStep.StepType.CostItem, costItem = wheat };
        var recipe = new RecipeData { cost = [ItemStack.Item(wheat, 2)] };
        // Three runs at 2 wheat each make 6. Counting only the runs would give 3.
        Assert.Equal(6, Count(useWheat, new(recipe, count: 3)));
    }

    /// <summary>Reports an action to a task, and returns the progress that it brings.</summary>
    static float Count<T>(IQuestStepCaptureEvent<T> task, T action) where T : IServerEvent
    {
        var progress = new QuestStepProgress();
        bool isCounted = task.Capture(action, progress);
        // Capture must return true exactly when it adds progress. As the progress starts at 0,
        // calls that expect 0 also check for false.
        Assert.Equal(progress.progress > 0, isCounted);
        return progress.progress;
    }
}
