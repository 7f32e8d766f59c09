namespace Corvane;

/// <summary>A quest with scenarios at its start and end.</summary>
public class ScenarioQuestData : QuestBaseData
{
    /// <summary>Whether the client starts the quest automatically. Otherwise, the player starts it with a click.</summary>
    public bool autoStartScenario;

    public ScenarioData? beginScenario;
    public ScenarioData? finishScenario;

    [KeyGeneration("[type].[name].finish")]
    public Lkey finishText = new();

    public int minlevel;
    public int needDistrict;
    public TutorialId needTutorial;
    public TaleData? needTale;
    public SceneId needCitySlot;
    public int needCitySlotLevel;
    public CharacterData[] characters = [];

    public override Type ProfileQuestType => typeof(ScenarioQuestProgress);
    public override Icon? QuestIcon => characters.FirstOrDefault()?.icon;
    public override bool autoStart => true;

    public HaveCityBuildingsStep? GetHaveCityBuildingStep() => elements.OfType<HaveCityBuildingsStep>().FirstOrDefault();

    public override Requirement? GetRequirement() =>
        Requirement.Level(minlevel, CompareType.GreaterOrEqual)
        + Requirement.District(needDistrict)
        + Requirement.Tutorial(needTutorial)
        + Requirement.CityBuildingLevel(needCitySlot, needCitySlotLevel)
        + Requirement.Tale(needTale);

    public override IEnumerable<string> GetSortedKeys() => [
        .. beginScenario?.GetSortedKeys() ?? [], .. base.GetSortedKeys(), .. finishScenario?.GetSortedKeys() ?? [], .. KeysOf(finishText)];

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (isGeneric || !IsEnabled)
            return;
        if (finishText.EmptyKey)
            result.NoLocKey(nameof(finishText));
        if (beginScenario is null)
            result.NullRef(nameof(beginScenario));
    }
}

/// <summary>A quest for one building in the town. The journal lists it above other quests, but below new ones and those that can be completed.</summary>
public class ScenarioCityBuildingQuestData : ScenarioQuestData
{
    public override int sortOrder => 5;
}
