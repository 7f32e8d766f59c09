using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Marks tutorials, and quests that start a scenario automatically, as completed, without giving rewards.</summary>
public sealed class FinishTutorials : Module<Tutorial>.Request
{
    /// <summary>The tutorial to mark as not completed, so that it can start. <see cref="TutorialId.None"/> completes all tutorials.</summary>
    public TutorialId except;

    /// <summary>The only tutorial to complete. <see cref="TutorialId.None"/> means all tutorials and the quests.</summary>
    public TutorialId only;

    protected override void Process(Tutorial module)
    {
        foreach (var id in only != TutorialId.None ? [only] : Enum.GetValues<TutorialId>())
            module.SetState(id, id == except ? TutorialState.Seen : TutorialState.Completed);
        if (only != TutorialId.None)
            return;
        foreach (var told in QuestsData.Instance.quests.OfType<ScenarioQuestData>()
            .Where(quest => quest.autoStartScenario && !Quests.InstanceReadonly.IsCompleted(quest)))
            Quests.Instance.completed[told] = Timestamp.Now;
    }
}
