namespace Corvane;

/// <summary>The id of a running quest in a player's profile. When the quest has ended, a new one can have the same id.</summary>
public enum QuestId
{
    None = 0,
}
