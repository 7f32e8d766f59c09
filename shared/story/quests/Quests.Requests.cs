namespace Corvane.Modules;

// Requests that start and complete quests.
public sealed partial class Quests
{
    /// <summary>Starts a quest that the game offers to the player. Other modules, such as the season, start their own quests.</summary>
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

    /// <summary>Starts a quest that rewards the player for raising a town building to its next level.</summary>
    /// <remarks>Not sent at present, because <see cref="CityBuildingSlotLevelData.NeedGenerateQuest"/> is always false.</remarks>
    public sealed class StartCityBuildingQuest : Request
    {
        public SceneId slotId;

        /// <summary>The current level of the building.</summary>
        public int level;

        protected override void Process(Quests module)
        {
            var building = FindBuilding();
            if (building == null)
                Fail($"The lot {(int)slotId} has no building");
            var nextLevel = building.LevelData;
            if (building.level != level || nextLevel == null)
                Fail($"Building {(int)slotId} can't be upgraded from level {level}. Its level is {building.level}");
            if (module.HasQuestForBuilding(slotId))
                Fail($"Another quest already asks for building {(int)slotId}");

            module.AddGenericQuest(CreateQuest(nextLevel));
        }

        PlayerCitySlotBuilding? FindBuilding()
        {
            bool isLotOfTown = slotId < SceneId.None; // Objects on the farm have positive ids.
            return isLotOfTown ? PlayerCity.InstanceReadonly.slots[slotId] as PlayerCitySlotBuilding : null;
        }

        /// <summary>Creates a quest from the template for all buildings. Its task and reward are those of the building's next level.</summary>
        GenericScenarioQuestProgress CreateQuest(CityBuildingSlotLevelData nextLevel)
        {
            var quest = new GenericScenarioQuestProgress { rewads = nextLevel.todoReward };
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
