/*
 * Adds typed quest data, whose cast holds because the constructor accepts only EntityQuestData,
 * and turns on ForcePlayStartScenario.
 */
namespace Corvane.Story;

/// <summary>Controls a quest at a building.</summary>
public sealed class EntityClientQuestBehavior(EntityQuestData data, QuestProgress? progress) : ScenarioClientQuestBehavior(data, progress)
{
    public new EntityQuestData data => (EntityQuestData)base.data;

    protected override bool ForcePlayStartScenario => true;
}
