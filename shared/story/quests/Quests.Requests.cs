namespace Corvane.Modules;

// The requests with which the client starts and completes quests. The one that creates a quest for a building is in Quests.BuildingRequest.cs.
public sealed partial class Quests
{
    /// <summary>Starts a quest that the game offers to the player. Other features, such as the season, start their own quests.</summary>
    /// <remarks>Fails if a requirement isn't met, if the quest is running, or if it was completed and can't be repeated.</remarks>
    public sealed class StartQuest : Request
    {
        public QuestBaseData? quest;

        protected override void Process(Quests module)
        {
            if (quest == null || !IsOffered(quest) || module.GetQuestState(quest) is QuestState.Active or QuestState.Completed)
                Fail("Can't start quest");
            module.TryStartQuest(quest);
        }

        static bool IsOffered(QuestBaseData quest) => !quest.isGeneric && QuestsData.Instance.IsEnabled(quest);
    }

    /// <summary>Completes a quest whose tasks are all done and gives its rewards. Does nothing if the quest no longer exists.</summary>
    public sealed class CompleteQuest : Request<Inventory.RewardsResponse>
    {
        public QuestId questId;

        protected override void Process(Quests module, Inventory.RewardsResponse response)
        {
            if (module.GetProgress(questId) is { data: SeasonPassDailyQuestData or LongTermQuestData })
                Fail("Players can't complete quests of the season, because the season does so");
            module.TryCompleteQuest(questId, force: false);
        }
    }
}
