using Corvane.Gui.World;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>A pin above a building where the player can start a quest. It closes when the quest has started.</summary>
public sealed class EntityActiveQuestTooltip(EntityClientQuestBehavior quest) : PinTooltip(QuestGiverView.GetGiver(quest.data)?.icon.guid ?? "question")
{
    public EntityClientQuestBehavior QuestBehaviour => quest;

    public override Task Show(EntityBehaviour entity)
    {
        Own(Quests.Follow(OnQuestsChanged));
        return base.Show(entity);
    }

    void OnQuestsChanged()
    {
        if (quest.running)
            Close();
    }
}
