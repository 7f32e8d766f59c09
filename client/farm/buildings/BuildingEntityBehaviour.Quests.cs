using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Farm;

// Who waits at it with a quest.
public partial class BuildingEntityBehaviour
{
    EntityActiveQuestTooltip? _questTooltip;

    void FollowQuests()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(started => ShowWaiting(started.quest as EntityClientQuestBehavior)));
        ShowWaiting(QuestSystem.GetAvailableQuest(this));
    }

    void ShowWaiting(EntityClientQuestBehavior? quest)
    {
        if (quest?.data.WaitsAt(Data) != true || _questTooltip.Alive() != null || profileBuilding is not { IsBuilt: true })
            return;
        _questTooltip = ui.AddUI(new EntityActiveQuestTooltip(quest), SignHeight);
        Sign.GiveWayTo(_questTooltip);
        _questTooltip.Show(this).Forget();
    }

    /// <returns>Whether somebody has waited.</returns>
    bool TryStartQuest()
    {
        if (_questTooltip.Alive() is not { QuestBehaviour: { CanStart: true } quest })
            return false;
        quest.Start().Forget();
        return true;
    }
}
