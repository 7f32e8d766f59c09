using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Introduces events that have a game or a map of their own. Further down are steps that several of their tutorials use.</summary>
/// <remarks>If the event's screen or icon is gone, the steps throw a <see cref="ClearTutorialException"/>. The tutorial can then start again later.</remarks>
public static class MiniGameTutorial
{
    /// <summary>Returns whether an event can be introduced now: it is open, its introduction hasn't begun, and only the main screen is open.</summary>
    public static bool CanStartIntro<TBehaviour>(TBehaviour? eventBehaviour)
        where TBehaviour : PromoBehaviour, IEventPromoBehavior, IScheduledEventPromoBehavior =>
        eventBehaviour is { IsActivePromo: true, IsOpen: true }
            && !eventBehaviour.FinishedIntroTutorial && !eventBehaviour.IntroTutorialInProgress && !eventBehaviour.IsAnnounceTime
            && ScreenController.Instance.IsScreen<MainScreen>()
            && !(eventBehaviour.EventData.introCutScene is { } scenario && Scenario.Active.Contains(scenario));

    /// <summary>Introduces the running event of this kind: plays its first scenario, and then a tutorial. Does nothing if that isn't possible now.</summary>
    /// <param name="stepsIntro">The steps of the tutorial. They get the data of the event.</param>
    /// <param name="group">The group of the event's tutorials. All other tutorials wait until the introduction has ended.</param>
    public static async Task TryStartIntro<TData, TBehaviour>(Func<TData, Task> stepsIntro, TutorialGroup group)
        where TData : EventData where TBehaviour : PromoBehaviour, IEventPromoBehavior, IScheduledEventPromoBehavior
    {
        // While a tale is running, the tutorial about tales must come first.
        bool isTaleFirst = GameSceneTales.Get() is { ActiveTale: not null } && !TalesOpenTutorial.Completed;
        if (isTaleFirst || TutorialSystem.IsActiveOrLock())
            return;
        var running = PromoSystem.GameEvents.FirstOrDefault(promo => promo is { IsActivePromo: true, Data: TData });
        if (running is TBehaviour { EventData: TData data } behaviour && CanStartIntro(behaviour))
            await Introduce(behaviour, () => stepsIntro(data), group);
    }

    static async Task Introduce(IEventPromoBehavior behaviour, Func<Task> steps, TutorialGroup group)
    {
        // This runs last, when the locks below have ended. They have kept the event's results from opening if it is over by now.
        using var end = new Finally(() =>
        {
            if (!behaviour.IsOpen)
                AutoScreenSystem.TryShowScreens().Forget();
        });
        using var others = TutorialSystem.Lock(group);
        using var quiet = AutoScreenSystem.Lock();
        await Scenario.Start(behaviour.EventData.introCutScene, lockInstance: others);
        if (!behaviour.IsOpen)
            return;
        // If the event ends, the tutorial ends, too.
        using var following = new Finally(behaviour.Ended.Follow(() => TutorialSystem.Cancel(behaviour.IntroTutorialId)));
        await TutorialSystem.Start(behaviour.IntroTutorialId, steps, group);
    }

    /// <summary>Starts the event's tutorial about winning streaks, if the event has one. Called when the event's main screen has opened.</summary>
    public static Task TryStartStreakTutorial(TLEEventPromoBehaviour? promo) =>
        promo == null || TutorialSystem.active ? Task.CompletedTask : promo.TryStartStreakTutorial();

    /// <summary>Waits until the event's main screen is the top one.</summary>
    /// <param name="active">Whether the screen must also accept clicks already.</param>
    public static Task<MinigamesMainScreen> GetMainScreen(bool active = false) =>
        ScreenController.Instance.HasInStack<MinigamesMainScreen>()
            ? TutorialHelpers.WaitForScreen<MinigamesMainScreen>(active)
            : throw new ClearTutorialException();

    /// <summary>Closes all screens, and returns the icon of an event on the main screen.</summary>
    public static async Task<EventIconView> GetEventButton(EventData eventData)
    {
        await ScreenController.Instance.CloseAllScreens();
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        return main.EventList.Elements<EventIconView>()
            .FirstOrDefault(icon => icon.Mediator is { Behaviour: not null } mediator && eventData.Equals(mediator.Config))
            ?? throw new ClearTutorialException();
    }

    /// <summary>Explains the points that the player has received for a won game.</summary>
    public static async Task GameAwardSteps(CharacterData character, LString tutorialText)
    {
        var screen = await TutorialHelpers.WaitForScreen<MinigameLevelAwardsScreen>();
        // The player can look at the points for a second first.
        await 1f;
        await TutorialSteps.AnyTap().AddArrow(screen.scoreTextArea, Pivot.middleTop).ShowText(tutorialText, character, Pivot.bottomLeft);
    }

    /// <summary>Shows a text about the award that the player has just reached.</summary>
    public static async Task StageAwardSteps(CharacterData character, LString tutorialText, Pivot pivot)
    {
        var step = TutorialStep.Start().ShowText(tutorialText, character, pivot);
        // Ignore clicks for a second, because the player may have clicked just before the text appeared.
        await 1f;
        await step.FinishOnAnyTap();
    }
}
