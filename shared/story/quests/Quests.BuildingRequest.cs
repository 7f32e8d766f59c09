namespace Corvane.Modules;

public sealed partial class Quests
{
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
}
