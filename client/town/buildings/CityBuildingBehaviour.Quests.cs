using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Town;

// Who waits at it with a quest.
public partial class CityBuildingBehaviour
{
    /// <summary>Somebody waits there now.</summary>
    protected virtual void OnShowQuestTooltip() { }

    void FollowQuests()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(started => TryShowQuestTooltip(started.quest as EntityClientQuestBehavior).Forget()));
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this)).Forget();
    }

    async Task TryShowQuestTooltip(EntityClientQuestBehavior? quest)
    {
        if (quest?.data.WaitsAt(slotData) != true || activeTooltip != null || buildTooltip.Alive() != null || profileSlot.BuildInProgress)
            return;
        var tooltip = AddTooltip(new EntityActiveQuestTooltip(quest));
        SetActiveTooltip(tooltip);
        await tooltip.Show(this);
        OnShowQuestTooltip();
    }

    /// <returns>Whether somebody has waited.</returns>
    bool TryStartQuest()
    {
        if (activeTooltip is not EntityActiveQuestTooltip { QuestBehaviour: { CanStart: true } quest })
            return false;
        quest.Start().Forget();
        return true;
    }
}
