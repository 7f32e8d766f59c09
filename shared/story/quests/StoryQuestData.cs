namespace Corvane;

/// <summary>A quest in the story journal.</summary>
public class StoryQuestData : QuestBaseData
{
    /// <summary>The text that is shown when the quest is completed.</summary>
    [KeyGeneration("[type].[name].finish")]
    public Lkey finishText = new();

    // What the player needs before the quest can start. A value of 0, None or null asks for nothing.

    /// <summary>The minimum level of the player.</summary>
    public int minlevel;

    /// <summary>The index of a district that must be unlocked.</summary>
    public int needDistrict;

    public TutorialId needTutorial;

    /// <summary>A lot in the town whose building must have reached the <see cref="needCitySlotLevel"/>.</summary>
    public SceneId needCitySlot;
    public int needCitySlotLevel;

    /// <summary>A quest whose tasks must all be done.</summary>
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
        // "The chain of quests is recursive." The game's designers read this, and their language is Russian.
        if (FindCycle() is { } cycle)
            result.LogError("Рекурсия в цепочке квестов: " + string.Join(" -> ", cycle.Select(quest => $"<b>{quest.assetName}</b>")), Validation.Flags.Default);
    }

    /// <summary>Follows the required quests until one of them occurs again, and returns all of them. Null if none does.</summary>
    List<StoryQuestData>? FindCycle()
    {
        List<StoryQuestData> chain = [this];
        while (chain[^1].needQuest is StoryQuestData next)
        {
            bool isCycle = chain.Contains(next);
            chain.Add(next);
            if (isCycle)
                return chain;
        }
        return null;
    }
}
