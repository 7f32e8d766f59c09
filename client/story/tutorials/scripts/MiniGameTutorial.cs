using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Common parts of the tutorials for events that have a game or a map of their own.</summary>
public static class MiniGameTutorial
{
    /// <summary>Returns whether an event can be introduced: it is open, the player hasn't seen the introduction, and only the main screen is open.</summary>
    public static bool CanStartIntro<TBehaviour>(TBehaviour? eventBehaviour)
        where TBehaviour : PromoBehaviour, IEventPromoBehavior, IScheduledEventPromoBehavior =>
        eventBehaviour is { IsActivePromo: true, IsOpen: true, FinishedIntroTutorial: false, IntroTutorialInProgress: false, IsAnnounceTime: false }
            && ScreenController.Instance.IsScreen<MainScreen>()
            && (eventBehaviour.EventData.introCutScene is not { } scene || !Scenario.Active.Contains(scene));

    /// <summary>Plays the first scenario of an event, and then the tutorial that introduces it. Does nothing if that isn't possible now.</summary>
    /// <param name="group">The group of the event's tutorials. All other tutorials wait until the introduction has ended.</param>
    public static async Task TryStartIntro<TData, TBehaviour>(Func<TData, Task> stepsIntro, TutorialGroup group)
        where TData : EventData where TBehaviour : PromoBehaviour, IEventPromoBehavior, IScheduledEventPromoBehavior
    {
        // While a tale is running, the tutorial about tales must come first.
        if (TutorialSystem.IsActiveOrLock() || GameSceneTales.Get() is { ActiveTale: not null } && !TalesOpenTutorial.Completed)
            return;
        if (PromoSystem.GameEvents.FirstOrDefault(promo => promo is { IsActivePromo: true, Data: TData }) is not TBehaviour behaviour
            || !CanStartIntro(behaviour))
            return;
        try
        {
            await Introduce(behaviour, (TData)behaviour.EventData, stepsIntro, group);
        }
        finally
        {
            // If the event has ended during the introduction, the screen with its result couldn't open. Open it now.
            if (!behaviour.IsOpen)
                AutoScreenSystem.TryShowScreens().Forget();
        }
    }

    /// <summary>Plays the scenario and the tutorial that introduce an event. If the event ends, the tutorial ends, too.</summary>
    static async Task Introduce<TData>(IEventPromoBehavior behaviour, TData data, Func<TData, Task> stepsIntro, TutorialGroup group) where TData : EventData
    {
        using var others = TutorialSystem.Lock(group);
        using var quiet = AutoScreenSystem.Lock();
        await Scenario.Start(data.introCutScene, lockInstance: others);
        if (!behaviour.IsOpen)
            return;
        using var following = new Finally(behaviour.Ended.Follow(() => TutorialSystem.Cancel(behaviour.IntroTutorialId)));
        await TutorialSystem.Start(behaviour.IntroTutorialId, () => stepsIntro(data), group);
    }

    /// <summary>Starts the event's tutorial about winning streaks, if the event has one. Called when the event's main screen has opened.</summary>
    public static Task TryStartStreakTutorial(TLEEventPromoBehaviour? promo) =>
        promo == null || TutorialSystem.active ? Task.CompletedTask : promo.TryStartStreakTutorial();

    /// <summary>Starts the event's tutorial about the leaderboard, if the event has a leaderboard.</summary>
    public static Task StartLeaderboard(MinigamesMainScreen.Data data) =>
        data.promo is TLEEventPromoBehaviour { HasLeaderboard: true, Leaderboard: not null } promo ? promo.StartLeaderboardTutorial(data) : Task.CompletedTask;

    /// <summary>Waits until the event's main screen is the top one. If it has closed, ends the tutorial, which restarts when the screen opens again.</summary>
    /// <param name="active">Whether the screen must also accept clicks already.</param>
    public static Task<MinigamesMainScreen> GetMainScreen(bool active = false) =>
        ScreenController.Instance.HasInStack<MinigamesMainScreen>()
            ? TutorialHelpers.WaitForScreen<MinigamesMainScreen>(active)
            : throw new ClearTutorialException();

    /// <summary>Shows the player's position on the leaderboard, and asks for a name if the player has none.</summary>
    public static async Task LeaderboardSteps(MinigamesMainScreen.Data data, CharacterData character, LString placeText, LString nameText)
    {
        var screen = await GetMainScreen();
        screen.Tabs.SetActiveTab(0);
        try
        {
            await .5f;
            var player = screen.Leaderboard.PlayerCellView ?? throw new AbortTutorialException("Cannot find personal leaderboard score");
            await TutorialSteps.AnyTap().AddPulsation(player).ShowText(placeText, character, Pivot.topLeft);
            var status = Status.InstanceReadonly;
            if (status.nickname != Status.DefaultPlayerName.ToLocalizedString(status.langISO))
                return;
            var profile = await ScreenController.Screen<ProfileScreen>().Show(true);
            await TutorialSteps.Condition(() => App.Pointers.IsSelected(profile.NameField) || !profile.opened)
                .AllowUIObject(profile.NameField)
                .ShowText(nameText, character, Pivot.bottomLeft);
            await TutorialSteps.AllowScreen(profile).AddArrow(profile.ConfirmButton);
            await data.Preload();
            await screen.Leaderboard.Setup(data);
            // Lets the player see the new name before the other tab opens.
            await 1f;
        }
        finally
        {
            // Opens the tab with the play button again, unless the event is over: then only the leaderboard is left.
            if (!screen.IsDestroyed && data.promo is { IsOpen: true })
                screen.Tabs.SetActiveTab(1);
        }
    }

    /// <summary>Explains the points that the player has received for a won game.</summary>
    public static async Task GameAwardSteps(CharacterData character, LString tutorialText)
    {
        var screen = await TutorialHelpers.WaitForScreen<MinigameLevelAwardsScreen>();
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

    /// <summary>Closes all screens, and returns the icon of an event on the main screen. Ends the tutorial if the event has ended.</summary>
    public static async Task<EventIconView> GetEventButton(EventData eventData)
    {
        await ScreenController.Instance.CloseAllScreens();
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        return main.EventList.Elements<EventIconView>()
            .FirstOrDefault(icon => icon.Mediator is { Behaviour: not null } mediator && eventData.Equals(mediator.Config))
            // The event has just ended.
            ?? throw new ClearTutorialException();
    }
}
