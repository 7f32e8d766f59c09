namespace Corvane;

/// <summary>Raised when the player has completed a quest that isn't <see cref="QuestBaseData.isGeneric">generic</see>.</summary>
public readonly record struct QuestCompletedEvent(QuestBaseData questData) : IServerEvent;
