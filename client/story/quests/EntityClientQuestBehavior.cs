namespace Corvane.Story;

/// <summary>Controls a quest that the player can start by clicking a building.</summary>
public sealed class EntityClientQuestBehavior(EntityQuestData data, QuestProgress? progress) : ScenarioClientQuestBehavior(data, progress)
{
    public new EntityQuestData data => (EntityQuestData)base.data;

    protected override bool ForcePlayStartScenario => true;
}
