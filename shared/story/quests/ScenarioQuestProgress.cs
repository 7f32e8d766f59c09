namespace Corvane;

/// <summary>The progress of a <see cref="ScenarioQuestData"/> or <see cref="StoryQuestData"/>.</summary>
public class ScenarioQuestProgress : QuestProgress;

/// <summary>The progress of a quest that can run several times at once.</summary>
public sealed class GenericScenarioQuestProgress : ScenarioQuestProgress
{
    /// <summary>The awards of this quest. The name is misspelled because profiles contain it.</summary>
    public ItemStack[] rewads { get; internal set; } = [];
}
