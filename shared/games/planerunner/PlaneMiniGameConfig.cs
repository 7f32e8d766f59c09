namespace Corvane;

/// <summary>The plane race.</summary>
public class PlaneMiniGameConfig : GameItemSingleton<PlaneMiniGameConfig>;
