namespace Corvane;

/// <summary>A quest in the story journal.</summary>
public class StoryQuestData : QuestBaseData
{
    /// <summary>The text that is shown when the quest is completed.</summary>
    [KeyGeneration("[type].[name].finish")]
    public Lkey finishText = new();

    public int minlevel;
    public int needDistrict;
    public TutorialId needTutorial;
    public SceneId needCitySlot;
    public int needCitySlotLevel;

    /// <summary>A quest whose tasks must all be done before this one can start.</summary>
    public QuestBaseData? needQuest;

    public override Type ProfileQuestType => typeof(ScenarioQuestProgress);
    public override bool autoStart => true;
    public override bool MustHaveCaption => false;

    public override Requirement? GetRequirement() =>
        Requirement.Level(minlevel, CompareType.GreaterOrEqual)
        + Requirement.District(needDistrict)
        + Requirement.Tutorial(needTutorial)
        + Requirement.CityBuildingLevel(needCitySlot, needCitySlotLevel)
        + Requirement.QuestCanComplete(needQuest);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        List<StoryQuestData> chain = [this];
        while (chain[^1].needQuest is StoryQuestData next)
        {
            bool known = chain.Contains(next);
            chain.Add(next);
            if (!known)
                continue;
            result.LogError("Рекурсия в цепочке квестов: " + string.Join(" -> ", chain.Select(quest => $"<b>{quest.assetName}</b>")), Validation.Flags.Default);
            return;
        }
    }
}
