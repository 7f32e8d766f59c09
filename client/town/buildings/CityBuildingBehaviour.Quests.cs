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
        // The requirements for the next level can be met when the player reaches a new level, and when the town changes.
        OwnWhileSpawned(Inventory.LevelObserver.Follow(() => GenerateQuest().Forget()) + PlayerCity.Follow(() => GenerateQuest().Forget()));
        ShowAvailableQuest();
    }

    void ShowAvailableQuest() => TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this)).Forget();

    async Task TryShowQuestTooltip(EntityClientQuestBehavior? quest)
    {
        bool hasSign = activeTooltip != null || buildTooltip.Alive() != null;
        if (quest == null || !quest.data.WaitsAt(slotData) || hasSign || profileSlot.BuildInProgress)
            return;
        await AddActiveTooltip(new EntityActiveQuestTooltip(quest)).Show(this);
        OnShowQuestTooltip();
    }

    /// <summary>Starts the quest whose sign is above the building, or otherwise one that asks for the building.</summary>
    /// <returns>False if there is no such quest, so that the click does something else.</returns>
    bool TryStartQuest()
    {
        var quest = WaitingQuest ?? QuestSystem.AvailableQuests<ScenarioClientQuestBehavior>().FirstOrDefault(other =>
            other.ShowIcon && AsksForBuilding(other.data.GetHaveCityBuildingStep()));
        quest?.Start().Forget();
        return quest != null;
    }

    /// <summary>Returns whether a task asks the player to build or upgrade this building. It names either a lot or a kind of building.</summary>
    bool AsksForBuilding(HaveCityBuildingsStep? task) =>
        task != null && (task.citySlot == sceneId || task.entityData.ToVariant()?.itemId == slotData.itemId);

    /// <summary>Requests a quest for the next level, if the level needs one and can be built now, and the building has no other quest.</summary>
    async Task GenerateQuest()
    {
        if (_questGenerated || !canUpgrade || !levelData.NeedGenerateQuest || !CanBegin)
            return;
        bool hasQuest = WaitingQuest != null || Quests.InstanceReadonly.HasQuestForBuilding(sceneId);
        if (hasQuest)
            return;
        _questGenerated = true;
        using var end = new Finally(() => _questGenerated = false);
        await new Quests.StartCityBuildingQuest { slotId = sceneId, level = clientLevel };
    }
}
