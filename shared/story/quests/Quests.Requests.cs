namespace Corvane.Modules;

// Requests that start and complete quests.
public sealed partial class Quests
{
    public sealed class StartQuest : Request
    {
        public QuestBaseData? quest;

        protected override void Process(Quests module)
        {
            // Players can only start quests that are offered. Other modules, such as the season, start their own quests.
            if (quest is not { isGeneric: false } || !QuestsData.Instance.IsEnabled(quest))
                Fail("Can't start quest");
            // Never true for quests that can be repeated, such as the daily quest.
            if (module.GetQuestState(quest) == QuestState.Completed)
                Fail("Can't start quest");
            var started = module.TryStartQuest(quest);
            if (started == null)
                Fail("Can't start quest");
        }
    }

    /// <summary>Starts a quest that rewards the player for raising a town building to its next level.</summary>
    public sealed class StartCityBuildingQuest : Request
    {
        public SceneId slotId;

        /// <summary>The current level of the building.</summary>
        public int level;

        protected override void Process(Quests module)
        {
            bool isLotOfTown = slotId < SceneId.None; // Objects on the farm have positive ids.
            if (!isLotOfTown || PlayerCity.InstanceReadonly.slots[slotId] is not PlayerCitySlotBuilding building)
                throw new AssertionException($"The lot {(int)slotId} has no building");
            if (building.level != level || building.LevelData is not { } next)
                throw new AssertionException($"Building {(int)slotId} can't be upgraded from level {level}. Its level is {building.level}");
            if (module.HasQuestForBuilding(slotId))
                Fail($"Another quest already asks for building {(int)slotId}");

            module.AddGenericQuest(CreateQuest(next));
        }

        /// <summary>Creates a quest from the template for all buildings. Its task and reward are those of the building's next level.</summary>
        GenericScenarioQuestProgress CreateQuest(CityBuildingSlotLevelData next)
        {
            var quest = new GenericScenarioQuestProgress { rewads = next.todoReward };
            quest.Init(QuestsData.Instance.genCityBuildingQuest!);
            var step = quest.GetProgressFor<HaveCityBuildingsStep>()!;
            step.SetCustom(new HaveCityBuildingsStepData { slotId = slotId, level = level + 1 });
            quest.Store(step);
            return quest;
        }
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
