namespace Corvane;

/// <summary>The town's story, chapter by chapter.</summary>
public class StoriesData : GameItemSingleton<StoriesData>
{
    /// <summary>The player level at which the journal opens.</summary>
    public int unlockLevel = 1;

    public StoryChapterData[] chapters = [];
}

public struct StoryChapterData
{
    /// <summary>Points gathered since the beginning.</summary>
    public int storyPointsToComplete;

    public DropTable? reward;

    /// <summary>Played when the reward is taken.</summary>
    public ScenarioData? finishScenario;
}
