namespace Corvane.Story;

/// <summary>Controls a quest at a building. It starts automatically, or with a click there, on its icon or in the journal.</summary>
public sealed class EntityClientQuestBehavior(EntityQuestData data, QuestProgress? progress) : ScenarioClientQuestBehavior(data, progress)
{
    public new EntityQuestData data => (EntityQuestData)base.data;

    protected override bool ForcePlayStartScenario => true;
}
