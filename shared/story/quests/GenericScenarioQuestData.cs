namespace Corvane;

/// <summary>A template for quests that can run several times at once, each with its own awards.</summary>
public class GenericScenarioQuestData : ScenarioQuestData
{
    public override bool isGeneric => true;
    public override Type ProfileQuestType => typeof(GenericScenarioQuestProgress);

    public override ItemStack[] GetAwards(QuestProgress? progress) => (progress as GenericScenarioQuestProgress)?.rewads ?? [];
}
