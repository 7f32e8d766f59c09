using Corvane.Modules;

namespace Corvane.Tutorials;

/// <summary>The town's first tale begins with a visitor.</summary>
public static class TalesOpenTutorial
{
    static readonly Lkey text_1 = "The captain has come by twice this morning. For him, that's a speech.";
    static readonly Lkey text_2 = "Let's hear him out.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial);
}
