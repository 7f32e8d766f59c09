namespace Corvane.Modules;

// Resets the tutorials of events with a mini-game when an event has ended, so that players see them again in its next run.
public sealed partial class Promotions
{
    /// <summary>The tutorials to reset, by the class of the event's record, and whether the event can end while the player is away.</summary>
    /// <remarks>Expeditions can't, because the player must first collect their final awards.</remarks>
    static readonly (Type Event, TutorialId[] Tutorials, bool CanEndUnseen)[] EventTutorials =
    [
        (typeof(PlaneEventData), TutorialIdExtend.PlaneTutorials, CanEndUnseen: true),
        (typeof(BlastEventData), [TutorialId.BlastEventIntro], CanEndUnseen: true),
        (typeof(GoldDiggerEventData), [TutorialId.GoldDiggerEventIntro], CanEndUnseen: true),
        (typeof(ExpeditionEventData), [TutorialId.ExpeditionIntro], CanEndUnseen: false),
    ];

    /// <summary>Resets the tutorials of an event that has just ended. Does nothing for other promotions.</summary>
    /// <param name="data">The event. Null resets the tutorials of all events that may have ended while the player was away.</param>
    public void AutoClearTutorial(PromoData? data)
    {
        foreach (var (type, tutorials, canEndUnseen) in EventTutorials)
        {
            bool hasEnded = data != null ? data.GetType() == type : canEndUnseen && !IsAnyRunning(type);
            if (hasEnded)
                ResetTutorials(tutorials);
        }
    }

    bool IsAnyRunning(Type eventType) => progress.Keys.Any(running => running.GetType() == eventType);

    /// <summary>Lets tutorials run again that the player has started or finished.</summary>
    static void ResetTutorials(TutorialId[] tutorials)
    {
        foreach (var tutorial in tutorials)
            if (Tutorial.InstanceReadonly.GetState(tutorial) > TutorialState.Seen)
                Tutorial.Instance.ResetTutorial(tutorial);
    }
}
