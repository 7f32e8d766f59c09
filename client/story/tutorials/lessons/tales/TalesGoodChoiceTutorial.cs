namespace Corvane.Tutorials;

/// <summary>Praise for a kind decision.</summary>
public static class TalesGoodChoiceTutorial
{
    static readonly Lkey text_1 = "That was kind of you. I've written it down.";
}
