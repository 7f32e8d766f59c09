using Corvane.Modules;

namespace Corvane;

/// <summary>Gives the awards of the stages that a score has reached.</summary>
public static class EventAwardsUtils
{
    /// <param name="progress">Where the score counts.</param>
    /// <param name="amount">What was won.</param>
    /// <param name="response">Tells of the awards.</param>
    /// <param name="multiStage">The same things of several stages are told as one.</param>
    public static void AddScoreWithStage(
        IEventStageAwardsProgress progress, int amount, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        if (response != null)
            response.LastScore = progress.StageProgressScore;
        progress.StageProgressScore = WalletMath.Add(progress.StageProgressScore, amount);
        AddStageAward(progress, response, multiStage);
    }

    /// <inheritdoc cref="AddScoreWithStage"/>
    public static void AddStageAward(IEventStageAwardsProgress progress, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        if (response != null)
            response.CurrentScore = progress.StageProgressScore;
        do
            GiveStageAwards(progress, response, multiStage);
        while (TryBeginRound(progress));
    }

    /// <summary>Something is given between the two scores.</summary>
    public static bool HasPersonalAward(int lastAwardScore, int currentScore, IEventStageAwardsProgress progress) =>
        CalculatePersonalAward(lastAwardScore, currentScore, progress, multiStage: false, out _, out _).Count > 0;

    /// <param name="lastAwardScore">What lies below was given.</param>
    /// <param name="currentScore">The score now.</param>
    /// <param name="progress">Knows the awards.</param>
    /// <param name="multiStage">Adds up the same things of several stages.</param>
    /// <param name="passed">All stages up to the score.</param>
    /// <param name="stages">The new ones.</param>
    public static List<ItemStack> CalculatePersonalAward(
        int lastAwardScore, int currentScore, IEventStageAwardsProgress progress, bool multiStage, out int passed, out int stages)
    {
        var reached = GetReachedStages(lastAwardScore, currentScore, progress, out passed);
        stages = reached.Count;
        return [.. multiStage ? AddUp(reached) : reached.SelectMany(awards => awards)];
    }

    /// <returns>What each of the new stages gives.</returns>
    static List<ItemStack[]> GetReachedStages(int lastAwardScore, int currentScore, IEventStageAwardsProgress progress, out int passed)
    {
        var reached = new List<ItemStack[]>();
        passed = 0;
        foreach (var (index, score, award) in progress.AwardData.EnumerateStages(lastAwardScore))
        {
            if (score > currentScore)
                break;
            passed = index + 1;
            reached.Add([.. GetAwards(progress, index, award)]);
        }
        return reached;
    }

    static List<ItemStack> AddUp(IEnumerable<ItemStack[]> stages)
    {
        var all = new List<ItemStack>();
        foreach (var stack in stages.SelectMany(awards => awards))
            all.AddStack(stack);
        return all;
    }

    static IEnumerable<ItemStack> GetAwards(IEventStageAwardsProgress progress, int index, EventPersonalAward award) =>
        progress.AwardData.useChain
            ? [progress.Awards[index]]
            : progress.AwardData.GetAwardBlock(award.blockIndex).awards;

    /// <summary>What is in the stack, once for each chest. A chest rolls when it is listed.</summary>
    public static IEnumerable<ItemStack> OpenChests(this ItemStack stack) => stack.stackType == StackType.DropTable
        ? Enumerable.Range(0, stack.amount).SelectMany(_ => stack.dropTable.Drop())
        : [stack];

    static void GiveStageAwards(IEventStageAwardsProgress progress, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        int reached = progress.AwardData.useChain
            ? Math.Min(progress.StageProgressScore, progress.AwardData.TotalAwardsScore) // The next round has awards of its own.
            : progress.StageProgressScore;
        var stages = GetReachedStages(progress.StageProgressLastAwardScore, reached, progress, out int passed);
        if (stages.TrueForAll(raw => raw.Length == 0))
            return;
        progress.StageProgressCurrentStage += stages.Count;
        progress.StageProgressLastAwardScore = progress.StageProgressScore;

        if (multiStage)
            stages = [[.. AddUp(stages)]];
        // Only a response can show what was in the chests. Without one they stay closed, and the player opens them.
        Promotions.StageAwards[] given = response == null ? [] : [.. stages.Select(Promotions.StageAwards.Open)];
        ItemStack[] awards = [.. response == null ? stages.SelectMany(raw => raw) : given.SelectMany(stage => stage.awards)];
        var item = progress is IExpeditionEventProgress expedition ? expedition.Expedition!.itemId : stages.First(raw => raw.Length > 0)[0].itemId;
        Inventory.Instance.Award(awards, checkStorage: false, new TransactionInfo(
            TransactionSource.MiniGameProgressReward, item, passed, (progress as IMiniEventGuidProgress)?.AnalyticsGuidJson));
        response?.Add(given);
    }

    /// <summary>In a chain, the rest of the score counts for the next round.</summary>
    static bool TryBeginRound(IEventStageAwardsProgress progress)
    {
        int round = progress.AwardData.TotalAwardsScore;
        if (!progress.AwardData.useChain || round < 1 || progress.StageProgressScore < round)
            return false;
        progress.AwardsChainIteration++;
        progress.StageProgressScore -= round;
        progress.StageProgressLastAwardScore = 0;
        progress.StageProgressCurrentStage = 0;
        progress.CalculateAwards();
        return true;
    }
}
