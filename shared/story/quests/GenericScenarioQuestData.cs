namespace Corvane;

/// <summary>The template of quests that may run several times at once, each with its own awards.</summary>
public class GenericScenarioQuestData : ScenarioQuestData
{
    public override bool isGeneric => true;
    public override Type ProfileQuestType => typeof(GenericScenarioQuestProgress);

    public override ItemStack[] GetAwards(QuestProgress? progress) => (progress as GenericScenarioQuestProgress)?.rewads ?? [];
}
