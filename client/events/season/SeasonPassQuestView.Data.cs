using Corvane.Events;

namespace Corvane.Gui.Events;

public sealed partial class SeasonPassQuestView
{
    /// <summary>The kinds of cards. The card of a completed task is grey, because the player already has the points.</summary>
    public enum Type
    {
        Daily = 0,
        LongTermActive = 1,
        LongTermCompleted = 2,
    }

    /// <summary>The task that a card shows.</summary>
    /// <param name="questProgress">The player's progress. Null for a completed long-term task.</param>
    /// <param name="questState">The day and the position of a daily task. Null for long-term tasks.</param>
    public sealed record Data(QuestBaseData questData, QuestProgress? questProgress, SeasonPassDailyQuests.QuestState? questState = null)
    {
        public Type type { get; private init; }

        /// <summary>Whether the task is done, but the player hasn't got its points yet.</summary>
        /// <remarks>Daily tasks that were done at the end of their day are marked as ready. For all other tasks, the progress decides.</remarks>
        public bool CanComplete => questState is { ready: true } || questProgress is { CanComplete: true };

        /// <summary>The index of a daily task's card in the row.</summary>
        public int Index => questState?.index ?? 0;

        /// <summary>Creates the data of a daily task. Returns null if the player has already got its points, because the task is then gone.</summary>
        public static Data? CreateDaily(SeasonPassDailyQuests.QuestState state) =>
            Quests.InstanceReadonly.GetProgress(state.id) is { } quest ? new(quest.data, quest, state) { type = Type.Daily } : null;

        public static Data CreateLongTermActive(QuestProgress quest) => new(quest.data, quest) { type = Type.LongTermActive };

        public static Data CreateLongTermCompleted(QuestBaseData quest) => new(quest, questProgress: null) { type = Type.LongTermCompleted };

        public ItemStack[] GetAwards() => [.. questData.GetAwards(questProgress)];

        public ItemData? GetItem() => GameSceneSeasonPass.GetQuestItem(questData, questProgress);
    }
}
