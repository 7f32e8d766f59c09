namespace Source.Bot;

public sealed class Quests_Bot : BotModule<Quests>
{
    /// <summary>The first that the rules would begin: one that waits for something must not hold up the others.</summary>
    public sealed class StartQuest : BotRequest<Quests.StartQuest>
    {
        protected override Quests.StartQuest? Setup(CorvaneRequestContext context) =>
            QuestsData.Instance.Quests.FirstOrDefault(quest => !quest.isGeneric && InstanceReadonly.GetQuestState(quest) == Quests.QuestState.NotStarted
                && quest.GetRequirement().Satisfied()) is { } next ? new() { quest = next } : null;
    }

    /// <summary>The season ends its own quests.</summary>
    public sealed class CompleteQuest : BotRequest<Quests.CompleteQuest>
    {
        protected override Quests.CompleteQuest? Setup(CorvaneRequestContext context)
        {
            foreach (var (id, quest) in InstanceReadonly.progress)
                if (quest is { CanComplete: true, data: not (SeasonPassDailyQuestData or LongTermQuestData) })
                    return new() { questId = id };
            return null;
        }
    }
}
