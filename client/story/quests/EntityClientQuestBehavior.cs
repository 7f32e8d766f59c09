namespace Corvane.Story;

/// <summary>Controls a quest at a building. It starts automatically, or when the player clicks the building.</summary>
public sealed class EntityClientQuestBehavior(EntityQuestData data, QuestProgress? progress) : ScenarioClientQuestBehavior(data, progress)
{
    public new EntityQuestData data => (EntityQuestData)base.data;

    protected override bool ForcePlayStartScenario => true;
}
