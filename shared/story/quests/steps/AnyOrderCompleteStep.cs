namespace Corvane;

/// <summary>Complete orders of the board, the port or the bureau.</summary>
public class AnyOrderCompleteStep : LevelDependencyQuestStep;
