using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The player knows all of the game already, has seen the scenes that come by themselves, and has got nothing for it.</summary>
public sealed class FinishTutorials : Module<Tutorial>.Request
{
    /// <summary>They don't know this one.</summary>
    public TutorialId except;

    /// <summary>They know just this one, if it is set.</summary>
    public TutorialId only;

    protected override void Process(Tutorial module)
    {
        foreach (var id in only != TutorialId.None ? [only] : Enum.GetValues<TutorialId>())
            module.SetState(id, id == except ? TutorialState.Seen : TutorialState.Completed);
        if (only != TutorialId.None)
            return;
        foreach (var told in QuestsData.Instance.quests.OfType<ScenarioQuestData>().Where(quest => quest.autoStartScenario && !Quests.InstanceReadonly.IsCompleted(quest)))
            Quests.Instance.completed[told] = Timestamp.Now;
    }
}
