namespace Corvane.Tutorials;

/// <summary>The player may decide how a tale goes on.</summary>
public static class TalesChoiceTutorial
{
    static readonly Lkey text_1 = "Now and then the story asks you.";
    static readonly Lkey text_2 = "Some answers open scenes that others never see.";
    static readonly Lkey text_3 = "I'd say yes. But I'm only the assistant.";
}
