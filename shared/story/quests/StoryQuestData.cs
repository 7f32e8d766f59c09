namespace Corvane;

/// <summary>A quest of the story journal.</summary>
public class StoryQuestData : QuestBaseData
{
    public int minlevel;
    public int needDistrict;
    public TutorialId needTutorial;
    public SceneId needCitySlot;
    public int needCitySlotLevel;

    /// <summary>Must be ready to complete first.</summary>
    public QuestBaseData? needQuest;
}
