namespace Corvane.Modules;

// Cheats for quests and tales.
public sealed partial class Cheat
{
    /// <summary>Completes an active quest, even if some of its tasks aren't done. Does nothing if the quest isn't active.</summary>
    public sealed class CompleteQuest : ModuleChangeRequest<Quests>
    {
        public QuestId questId;

        protected override void ChangeProcess(Quests quests) => quests.TryCompleteQuest(questId, force: true);
    }

    /// <summary>Completes those tasks of a quest that count the player's actions. Tasks that depend on the state of the game stay unchanged.</summary>
    public sealed class ForceReachQuestTargetValue : ModuleChangeRequest<Quests>
    {
        public QuestId questId;

        protected override void ChangeProcess(Quests quests) => quests.GetProgress(questId)?.ForceReachTargetValue();
    }

    /// <summary>Completes the given actions of the running tale immediately.</summary>
    public sealed class CompleteTaleAction : ModuleChangeRequest<Tales>
    {
        public List<TaleActionData> taleActions = [];

        protected override void ChangeProcess(Tales tales) => tales.ForceCompleteTaleAction(taleActions);
    }
}
