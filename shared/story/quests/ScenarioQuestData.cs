namespace Corvane;

/// <summary>A quest told with scenarios and characters.</summary>
public class ScenarioQuestData : QuestBaseData
{
    /// <summary>The client may start it by itself.</summary>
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
}
