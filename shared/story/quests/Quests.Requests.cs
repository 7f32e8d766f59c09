namespace Corvane.Modules;

// What players ask of their quests.
public sealed partial class Quests
{
    public sealed class StartQuest : Request
    {
        public QuestBaseData? quest;

        protected override void Process(Quests module)
        {
            // Other modules, such as the season, start quests by themselves. A player may only take what is offered, and what is done stays done.
            if (quest is not { isGeneric: false } || !QuestsData.Instance.IsEnabled(quest) || module.GetQuestState(quest) == QuestState.Completed
                || module.TryStartQuest(quest) == null)
                Fail("Can't start quest");
        }
    }

    /// <summary>Offers a reward for the next level of a building.</summary>
    public sealed class StartCityBuildingQuest : Request
    {
        public SceneId slotId;

        /// <summary>The level that the building has.</summary>
        public int level;

        protected override void Process(Quests module)
        {
            if (slotId >= SceneId.None || PlayerCity.InstanceReadonly.slots[slotId] is not PlayerCitySlotBuilding building)
                throw new AssertionException("Not a building");
            if (building.level != level || building.LevelData is not { } next)
                throw new AssertionException("No such level to build");
            if (module.IsAbout(slotId))
                Fail("The building has a quest already");

            var quest = new GenericScenarioQuestProgress { rewads = next.todoReward };
            quest.Init(QuestsData.Instance.genCityBuildingQuest!);
            var step = quest.GetProgressFor<HaveCityBuildingsStep>()!;
            step.SetCustom(new HaveCityBuildingsStepData { slotId = slotId, level = level + 1 });
            quest.Store(step);
            module.AddGenericQuest(quest);
        }
    }

    /// <summary>Thanks for a quest whose tasks are all done. It may be gone already.</summary>
    public sealed class CompleteQuest : Request<Inventory.RewardsResponse>
    {
        public QuestId questId;

        protected override void Process(Quests module, Inventory.RewardsResponse response)
        {
            if (module.GetProgress(questId) is { data: SeasonPassDailyQuestData or LongTermQuestData })
                Fail("The season ends its quests itself");
            module.TryCompleteQuest(questId, force: false);
        }
    }
}
