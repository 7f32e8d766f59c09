namespace Corvane;

/// <summary>One running quest of a player. The number is free again when the quest has ended.</summary>
public enum QuestId
{
    None = 0,
}
