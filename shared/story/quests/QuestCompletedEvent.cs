namespace Corvane;

/// <summary>A quest was completed.</summary>
public readonly record struct QuestCompletedEvent(QuestBaseData questData) : IServerEvent;
