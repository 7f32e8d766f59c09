/*
 * Gives a finished building one quest sign at a time, checked on spawning, on each quest event and
 * when construction ends; a click starts that quest before the building's own reaction.
 */
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Farm;

// The sign above the building while a character waits there with a quest.
public partial class BuildingEntityBehaviour
{
    EntityActiveQuestTooltip? _activeQuestTooltip;

    void FollowQuests()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnEntityClientQuestStarted));
        // The handler only hears later events, so a quest that is already available is looked up
        // here.
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this));
    }

    void OnEntityClientQuestStarted(AutoStartClientQuestBehaviour.CanStartEvent started) => TryShowQuestTooltip(started.quest as EntityClientQuestBehavior);

    void TryShowQuestTooltip(EntityClientQuestBehavior? quest)
    {
        // A null quest, also from the failed cast of another quest type, yields null rather than
        // true and stops here.
        if (quest?.data.WaitsAt(Data) != true || _activeQuestTooltip.Alive() != null || profileBuilding is not { IsBuilt: true })
            return;
        _activeQuestTooltip = ui.AddUI(new EntityActiveQuestTooltip(quest), SignHeight);
        Sign.HideWhileOpen(_activeQuestTooltip);
        _activeQuestTooltip.Show(this).Forget();
    }

    bool TryStartQuest()
    {
        // False lets OnTap go on to the building's normal reaction.
        if (_activeQuestTooltip.Alive() is not { QuestBehaviour: { CanStart: true } quest })
            return false;
        quest.Start().Forget();
        return true;
    }
}
