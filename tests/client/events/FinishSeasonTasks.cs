using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Finishes tasks of the season, as if the player had done them. They count as soon as the player opens the season's screen.</summary>
sealed class FinishSeasonTasks : Module<Quests>.Request
{
    /// <summary>Whether to finish the long-term tasks, too, and not only those of the day.</summary>
    public bool includesLongTerm;

    protected override void Process(Quests quests) => Finish(quests, includesLongTerm);

    /// <summary>Finishes tasks in a saved game, before the server loads it.</summary>
    public static void Finish(Quests quests, bool includesLongTerm = false)
    {
        foreach (var quest in quests.progress.Values.ToArray())
            if (quest.data is SeasonPassDailyQuestData || includesLongTerm && quest.data is LongTermQuestData)
                quest.ForceReachTargetValue();
    }
}
