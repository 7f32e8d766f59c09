using Corvane.Modules;

namespace Corvane.Tutorials;

/// <summary>A task of a tale that has a deadline.</summary>
public static class TalesTimepressTutorial
{
    static readonly Lkey text_1 = "Something extra, and it has a deadline. I like deadlines.";
    static readonly Lkey text_2 = "Let's see what they need.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTimepress);
}
