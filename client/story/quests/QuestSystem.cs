namespace Corvane.Story;

/// <summary>Follows the player's quests. None exist yet.</summary>
public static class QuestSystem
{
    /// <summary>Some quest ends by itself now.</summary>
    public static bool CanAutoCompleteAny => false;

    /// <summary>After each login.</summary>
    public static void Init() { }

    /// <summary>Those that somebody waits with on the main screen, in their order.</summary>
    /// <param name="maxCount">0 gives all.</param>
    public static IEnumerable<ClientQuestBehaviour> GetQuestsWithIcon(int maxCount) => [];

    /// <summary>Ends those, one after the other.</summary>
    public static Task AutoCompleteQuests() => Task.CompletedTask;

    /// <summary>Looks again which of them can be completed.</summary>
    public static void UpdateCompleteStatus() { }
}
