using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Introduces events that have a game or a map of their own, each with a tutorial. A scenario can play before it.</summary>
public static partial class MiniGameTutorial
{
    /// <summary>Returns whether an event can be introduced now: it is open, its introduction hasn't begun, and only the main screen is open.</summary>
    public static bool CanStartIntro<TBehaviour>(TBehaviour? eventBehaviour) where TBehaviour : PromoBehaviour, IScheduledEventPromoBehavior
    {
        bool isScenarioPlaying = eventBehaviour?.EventData.introCutScene is { } scenario && Scenario.Active.Contains(scenario);
        return !isScenarioPlaying && ScreenController.Instance.IsScreen<MainScreen>()
            && eventBehaviour is { IsActivePromo: true, IsOpen: true, IsAnnounceTime: false, IntroTutorialInProgress: false, FinishedIntroTutorial: false };
    }

    /// <summary>Introduces the running event of this kind: plays its scenario, if any, and then a tutorial. Does nothing if that isn't possible now.</summary>
    /// <param name="stepsIntro">The steps of the tutorial. They get the data of the event.</param>
    /// <param name="group">The group of the event's tutorials. All other tutorials wait until the introduction has ended.</param>
    public static async Task TryStartIntro<TData, TBehaviour>(Func<TData, Task> stepsIntro, TutorialGroup group)
        where TData : EventData where TBehaviour : PromoBehaviour, IScheduledEventPromoBehavior
    {
        // While a tale is running, the tutorial about tales must come first.
        bool isTaleFirst = GameSceneTales.Get() is { ActiveTale: not null } && !TalesOpenTutorial.Completed;
        if (isTaleFirst || TutorialSystem.IsActiveOrLock())
            return;
        var running = PromoSystem.GameEvents.FirstOrDefault(promo => promo is { IsActivePromo: true, Data: TData });
        if (running is not TBehaviour { EventData: TData data } behaviour || !CanStartIntro(behaviour))
            return;
        try
        {
            using var tutorialLock = TutorialSystem.Lock(group);
            using var screenLock = AutoScreenSystem.Lock();
            await Scenario.Start(data.introCutScene, lockInstance: tutorialLock);
            if (!behaviour.IsOpen)
                return;
            // If the event ends, the tutorial ends, too.
            using var following = new Finally(behaviour.Ended.Follow(() => TutorialSystem.Cancel(behaviour.IntroTutorialId)));
            await TutorialSystem.Start(behaviour.IntroTutorialId, () => stepsIntro(data), group);
        }
        finally
        {
            // If the event is over by now, its results couldn't open during the introduction.
            if (!behaviour.IsOpen)
                AutoScreenSystem.TryShowScreens().Forget();
        }
    }

    /// <summary>Starts the event's tutorial about winning streaks, if the event has one. Called when the event's main screen has opened.</summary>
    public static Task TryStartStreakTutorial(TLEEventPromoBehaviour? promo) =>
        promo == null || TutorialSystem.active ? Task.CompletedTask : promo.TryStartStreakTutorial();
}
