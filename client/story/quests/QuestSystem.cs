namespace Corvane.Story;

/// <summary>Follows the player's quests. None exist yet.</summary>
public static class QuestSystem
{
    /// <summary>After each login.</summary>
    public static void Init() { }
}
