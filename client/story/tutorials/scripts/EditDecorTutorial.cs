using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>A tutorial about placing decorations that is no longer used. It has no steps: if called, it would only complete two tutorials.</summary>
public static class EditDecorTutorial
{
    static readonly Lkey text_1 = "A town needs somewhere to sit down."; // All eight texts are translated, but never shown.
    static readonly Lkey text_2 = "Let's begin with a bench. Open the shop.";
    static readonly Lkey text_3 = "Drag it to a place with a view.";
    static readonly Lkey text_4 = "You can turn it, too.";
    static readonly Lkey text_5 = "Happy with it? Then confirm.";
    static readonly Lkey text_6 = "Every pretty thing makes the town cosier.";
    static readonly Lkey text_7 = "To move it later, press and hold it.";
    static readonly Lkey text_8 = "Taken already. Good benches never stay empty.";

    public static Task Start() => TutorialSystem.Start([(TutorialId.EditDecor, TutorialSteps.Empty), (TutorialId.DailyQuest, TutorialSteps.Empty)]);
}
