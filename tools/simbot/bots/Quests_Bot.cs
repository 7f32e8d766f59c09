namespace Source.Bot;

public sealed class Quests_Bot : BotModule<Quests>
{
    /// <summary>Starts the first quest whose requirements are met, so that a blocked quest doesn't hold up the others.</summary>
    public sealed class StartQuest : BotRequest<Quests.StartQuest>
    {
        protected override Quests.StartQuest? Setup(CorvaneRequestContext context) =>
            QuestsData.Instance.Quests.FirstOrDefault(quest => !quest.isGeneric && InstanceReadonly.GetQuestState(quest) == Quests.QuestState.NotStarted
                && quest.GetRequirement().Satisfied()) is { } next ? new() { quest = next } : null;
    }

    /// <summary>Completes quests, except those of the season pass: its own requests complete them.</summary>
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
