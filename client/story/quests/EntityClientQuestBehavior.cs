namespace Corvane.Story;

/// <summary>A quest that waits at something on a map.</summary>
public sealed class EntityClientQuestBehavior(EntityQuestData data, QuestProgress? progress) : ScenarioClientQuestBehavior(data, progress)
{
    public new EntityQuestData data => (EntityQuestData)base.data;

    protected override bool ForcePlayStartScenario => true;
}
