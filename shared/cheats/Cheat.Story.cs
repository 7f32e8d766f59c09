namespace Corvane.Modules;

// Quests and tales.
public sealed partial class Cheat
{
    /// <summary>Ends a quest, whatever is left to do. One that isn't active stays as it is.</summary>
    public sealed class CompleteQuest : ModuleChangeRequest<Quests>
    {
        public QuestId questId;

        protected override void ChangeProcess(Quests quests) => quests.TryCompleteQuest(questId, force: true);
    }

    /// <summary>Does the tasks of a quest that can be done without the world changing.</summary>
    public sealed class ForceReachQuestTargetValue : ModuleChangeRequest<Quests>
    {
        public QuestId questId;

        protected override void ChangeProcess(Quests quests) => quests.GetProgress(questId)?.ForceReachTargetValue();
    }

    /// <summary>Does actions of the running tale at once.</summary>
    public sealed class CompleteTaleAction : ModuleChangeRequest<Tales>
    {
        public List<TaleActionData> taleActions = [];

        protected override void ChangeProcess(Tales tales) => tales.ForceCompleteTaleAction(taleActions);
    }
}
