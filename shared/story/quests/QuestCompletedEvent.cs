namespace Corvane;

/// <summary>Raised when the player has completed a quest.</summary>
public readonly record struct QuestCompletedEvent(QuestBaseData questData) : IServerEvent;
