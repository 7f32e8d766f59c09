/*
 * Holds the texts about what a tale's tasks bring, and tells from the player's progress whether
 * the tutorial that bears this name is finished.
 */
using Corvane.Modules;

namespace Corvane.Tutorials;

/// <summary>What the tasks of a tale bring.</summary>
public static class TalesTipTutorial
{
    static readonly Lkey text_1 = "This takes the whole town. Orders win hearts.";
    static readonly Lkey text_2 = "There's a new page in your journal.";
    static readonly Lkey text_3 = "Every finished task leaves a photo.";
    static readonly Lkey text_4 = "More photos, better prizes. Do smile.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTipTutorial);
}
