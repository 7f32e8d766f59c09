using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Town;

// Quests that the player starts by clicking the building: those of a character who waits there have a sign, and others ask for the building itself.
public partial class CityBuildingBehaviour
{
    /// <summary>Whether <see cref="GenerateQuest"/> is waiting for a response.</summary>
    bool _questGenerated;

    /// <summary>The quest that has a sign above the building, or null if there is none or the player can't start it now.</summary>
    EntityClientQuestBehavior? WaitingQuest => activeTooltip is EntityActiveQuestTooltip { QuestBehaviour: { CanStart: true } quest } ? quest : null;

    /// <summary>Called when the sign of a quest has appeared above the building.</summary>
    protected virtual void OnShowQuestTooltip() { }

    /// <summary>Shows the sign of the quest that the player can start at the building, now and whenever another one becomes available.</summary>
    void FollowQuests()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(started =>
            TryShowQuestTooltip(started.quest as EntityClientQuestBehavior).Forget()));
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this)).Forget();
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

    /// <summary>Starts the quest whose sign is above the building, or otherwise one that asks for the building.</summary>
    /// <returns>False if there is no such quest, so that the click does something else.</returns>
    bool TryStartQuest()
    {
        var quest = WaitingQuest ?? QuestSystem.AvailableQuests<ScenarioClientQuestBehavior>().FirstOrDefault(CanStartHere);
        quest?.Start().Forget();
        return quest != null;
    }

    /// <summary>Returns whether the player can start the quest now, and it asks the player to build or upgrade this building.</summary>
    bool CanStartHere(ScenarioClientQuestBehavior quest)
    {
        bool canStart = quest is { CanStart: true } and not ScenarioCityBuildingQuestBehaviour { Hidden: true };
        // The task names either a lot or a kind of building.
        return canStart && quest.data.GetHaveCityBuildingStep() is { } step
            && (step.citySlot == sceneId || step.entityData.ToVariant()?.itemId == slotData.itemId);
    }

    /// <summary>Requests a quest for the next level, if the level needs one and can be built now, and the building has no other quest.</summary>
    async Task GenerateQuest()
    {
        bool isDue = levelData.NeedGenerateQuest && CanBegin;
        if (!isDue || _questGenerated || WaitingQuest != null || Quests.InstanceReadonly.HasQuestForBuilding(sceneId))
            return;
        _questGenerated = true;
        using var end = new Finally(() => _questGenerated = false);
        await new Quests.StartCityBuildingQuest { slotId = sceneId, level = clientLevel };
    }
}
