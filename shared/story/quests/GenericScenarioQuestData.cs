namespace Corvane;

/// <summary>A template: each quest made of it has awards of its own.</summary>
public class GenericScenarioQuestData : ScenarioQuestData;
