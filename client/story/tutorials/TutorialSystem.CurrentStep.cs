using Corvane.Gui;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Story;

// The current step of the running tutorial: what it lets the player do in the world, and how analytics report its end.
public static partial class TutorialSystem
{
    /// <summary>What the running tutorial is about, or null if its caller hasn't told.</summary>
    static Context? s_currentContext;

    /// <summary>The number of steps with a <see cref="TutorialStep.trackLabel"/> that the player has completed in the running tutorial.</summary>
    static int s_trackedStepIndex;

    /// <summary>Null between two steps and without a tutorial.</summary>
    public static TutorialStep? currentStep { get; private set; }

    /// <summary>Returns whether the current step allows an event on an object in the world. Always true without a step.</summary>
    public static bool CheckWorldEvents(TutorialStep.Event what, IDefaultTapHandler target) => currentStep?.CheckWorldEvents(what, target) != false;

    /// <summary>Returns whether the current step allows the use of a tool on an object in the world. Always true without a step.</summary>
    public static bool CheckWorldRaycast<T>(T target) where T : class => currentStep?.CheckWorldRaycast(target) != false;

    /// <summary>Makes a new step the current one. Aborts the new step if another one hasn't ended.</summary>
    internal static void ActivateStep(TutorialStep step)
    {
        if (currentStep != null)
        {
            step.Abort(new AbortTutorialException("Another tutorial step is currently active"));
            return;
        }
        currentStep = step;
        // The player may have to click, even if a change of screens is still ignoring clicks.
        ScreenController.Instance.AcceptClicks();
    }

    /// <summary>Called when a step has ended. Removes what it has shown, and reports it to analytics.</summary>
    internal static void DeactivateStep(TutorialStep step)
    {
        // A step that was aborted by ActivateStep has never been the current one.
        if (currentStep != step)
            return;
        currentStep = null;
        if (active)
            TutorialBehaviour.Instance.Clear(tutorialActive: true);
        Track(step);
    }

    static void Track(TutorialStep step)
    {
        if (!step.tracked || !step.success)
            return;
        int index = s_trackedStepIndex++;
        if (currentId != TutorialId.None)
            AnalyticsEvent.TutorialStepComplete(currentId, index, step.trackLabel).ClientTrack();
        else if (s_currentContext is { } context)
            AnalyticsEvent.ContextTutorialStepComplete(context.id, context.location, index, step.trackLabel).ClientTrack();
    }
}
