using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Town;

// Quests of characters who wait at the building.
public partial class CityBuildingBehaviour
{
    /// <summary>Whether a quest has been requested and the response hasn't arrived yet.</summary>
    bool _questGenerated;

    /// <summary>Called when a sign has appeared above the building for a quest that the player can start there.</summary>
    protected virtual void OnShowQuestTooltip() { }

    void FollowQuests()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(started =>
            TryShowQuestTooltip(started.quest as EntityClientQuestBehavior).Forget()));
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this)).Forget();
    }

    /// <summary>Requests a quest for the next level, if the configuration demands one and none is running. <see cref="FollowQuests"/> shows its sign.</summary>
    async Task GenerateQuest()
    {
        if (!levelData.NeedGenerateQuest || _questGenerated || !CanBegin)
            return;
        bool hasQuestSign = activeTooltip is EntityActiveQuestTooltip { QuestBehaviour.CanStart: true };
        if (hasQuestSign || Quests.InstanceReadonly.HasQuestForBuilding(sceneId))
            return;
        _questGenerated = true;
        using var end = new Finally(() => _questGenerated = false);
        await new Quests.StartCityBuildingQuest { slotId = sceneId, level = clientLevel };
    }

    /// <summary>Shows the sign of a quest if it waits at this building, and if the building has no other sign.</summary>
    async Task TryShowQuestTooltip(EntityClientQuestBehavior? quest)
    {
        if (quest?.data.WaitsAt(slotData) != true)
            return;
        bool hasOtherSign = activeTooltip != null || buildTooltip.Alive() != null;
        if (hasOtherSign || profileSlot.BuildInProgress)
            return;
        var tooltip = AddTooltip(new EntityActiveQuestTooltip(quest));
        SetActiveTooltip(tooltip);
        await tooltip.Show(this);
        OnShowQuestTooltip();
    }

    /// <summary>Starts the quest that waits at the building, or one that asks the player to build it.</summary>
    /// <returns>False if no quest about the building can start.</returns>
    bool TryStartQuest()
    {
        var quest = activeTooltip is EntityActiveQuestTooltip { QuestBehaviour: { CanStart: true } waiting }
            ? waiting
            : QuestSystem.AvailableQuests<ScenarioClientQuestBehavior>().FirstOrDefault(CanStartHere);
        quest?.Start().Forget();
        return quest != null;
    }

    bool CanStartHere(ScenarioClientQuestBehavior quest) =>
        quest is { CanStart: true } and not ScenarioCityBuildingQuestBehaviour { Hidden: true } && IsAbout(quest);

    /// <summary>Returns whether the quest asks the player to build or upgrade this building.</summary>
    bool IsAbout(ScenarioClientQuestBehavior quest) => quest.data.GetHaveCityBuildingStep() is { } step
        && (step.citySlot == sceneId || step.entityData.ToVariant()?.itemId == slotData.itemId);
}
