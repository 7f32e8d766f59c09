using Corvane.Events;

namespace Corvane.Gui.Events;

public sealed partial class SeasonPassQuestView
{
    public enum Type
    {
        Daily = 0,
        LongTermActive = 1,
        LongTermCompleted = 2,
    }

    /// <summary>The task that a card shows.</summary>
    /// <param name="questProgress">The player's progress. Null for a long-term task whose points the player has already got.</param>
    /// <param name="questState">The day and the position of a daily task. Null for long-term tasks.</param>
    public sealed record Data(QuestBaseData questData, QuestProgress? questProgress, SeasonPassDailyQuests.QuestState? questState = null)
    {
        public Type type => questState != null ? Type.Daily : questProgress != null ? Type.LongTermActive : Type.LongTermCompleted;

        /// <summary>Whether the task is done, but the player hasn't got its points yet.</summary>
        /// <remarks>A daily task that is done is marked as ready at the end of its day. Until then, and for long-term tasks, the progress decides.</remarks>
        public bool CanComplete => questState is { ready: true } || questProgress is { CanComplete: true };

        /// <summary>The index of a daily task's card in the row.</summary>
        public int Index => questState?.index ?? 0;

        /// <summary>Creates the data of a daily task. Returns null if the player has already got its points, because the task is then gone.</summary>
        public static Data? CreateDaily(SeasonPassDailyQuests.QuestState state) =>
            Quests.InstanceReadonly.GetProgress(state.id) is { } quest ? new(quest.data, quest, state) : null;

        public static Data CreateLongTermActive(QuestProgress quest) => new(quest.data, quest);

        public static Data CreateLongTermCompleted(QuestBaseData quest) => new(quest, questProgress: null);

        public ItemStack[] GetAwards() => [.. questData.GetAwards(questProgress)];

        public ItemData? GetItem() => GameSceneSeasonPass.GetQuestItem(questData, questProgress);
    }
}
