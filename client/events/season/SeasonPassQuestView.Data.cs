namespace Corvane.Gui.Events;

public sealed partial class SeasonPassQuestView
{
    public enum Type
    {
        Daily = 0,
        LongTermActive = 1,

        /// <summary>The task is finished, and the player has got its points.</summary>
        LongTermCompleted = 2,
    }

    /// <summary>The task that a card shows.</summary>
    /// <param name="questProgress">The player's progress. Null only for <see cref="Type.LongTermCompleted"/>.</param>
    /// <param name="questState">The state of a daily task. Null for long-term tasks.</param>
    public sealed record Data(Type type, QuestProgress? questProgress, QuestBaseData questData, SeasonPassDailyQuests.QuestState? questState = null)
    {
        /// <summary>Whether the task is done and still has to be completed, which gives its points.</summary>
        public bool CanComplete => questProgress != null && (questState is { ready: true } || questProgress.CanComplete);

        /// <summary>The index of a daily task's card in the row.</summary>
        public int Index => questState?.index ?? 0;

        /// <summary>Creates the data of a daily task. Returns null if the player has already received its points, because it is then gone.</summary>
        public static Data? CreateDaily(SeasonPassDailyQuests.QuestState state) =>
            Quests.InstanceReadonly.GetProgress(state.id) is { } quest ? new(Type.Daily, quest, quest.data, state) : null;

        public static Data CreateLongTermActive(QuestProgress quest) => new(Type.LongTermActive, quest, quest.data);

        public static Data CreateLongTermCompleted(QuestBaseData quest) => new(Type.LongTermCompleted, null, quest);

        public ItemStack[] GetAwards() => [.. questData.GetAwards(questProgress)];

        public ItemData? GetItem() => Corvane.Events.GameSceneSeasonPass.GetQuestItem(questData, questProgress);
    }
}
