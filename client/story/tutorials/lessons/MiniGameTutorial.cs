using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>What the lessons of events with a game or a map of their own have in common.</summary>
public static class MiniGameTutorial
{
    /// <summary>An event may be introduced now, if it hasn't been yet.</summary>
    public static bool CanStartIntro<TBehaviour>(TBehaviour? eventBehaviour) where TBehaviour : PromoBehaviour, IEventPromoBehavior, IScheduledEventPromoBehavior =>
        eventBehaviour is { IsActivePromo: true, IsOpen: true, FinishedIntroTutorial: false, IntroTutorialInProgress: false, IsAnnounceTime: false }
            && ScreenController.Instance.IsScreen<MainScreen>()
            && (eventBehaviour.EventData.introCutScene is not { } scene || !Scenario.Active.Contains(scene));

    /// <summary>Plays the scene that an event begins with, and then introduces the event.</summary>
    /// <param name="stepsIntro">The lesson.</param>
    /// <param name="group">Its lessons may start meanwhile; all others wait.</param>
    public static async Task TryStartIntro<TData, TBehaviour>(Func<TData, Task> stepsIntro, TutorialGroup group)
        where TData : EventData where TBehaviour : PromoBehaviour, IEventPromoBehavior, IScheduledEventPromoBehavior
    {
        // Whoever hears their first tale learns that first.
        if (TutorialSystem.IsActiveOrLock() || GameSceneTales.Get() is { ActiveTale: not null } && !TalesOpenTutorial.Completed)
            return;
        if (PromoSystem.GameEvents.FirstOrDefault(promo => promo is { IsActivePromo: true, Data: TData }) is not TBehaviour behaviour || !CanStartIntro(behaviour))
            return;
        try
        {
            await Introduce(behaviour, (TData)behaviour.EventData, stepsIntro, group);
        }
        finally
        {
            // Its end had to wait until now.
            if (!behaviour.IsOpen)
                AutoScreenSystem.TryShowScreens().Forget();
        }
    }

    /// <summary>If the event ends meanwhile, so does the lesson.</summary>
    static async Task Introduce<TData>(IEventPromoBehavior behaviour, TData data, Func<TData, Task> stepsIntro, TutorialGroup group) where TData : EventData
    {
        using var others = TutorialSystem.Lock(group);
        using var quiet = AutoScreenSystem.Lock();
        await Scenario.Start(data.introCutScene, lockInstance: others);
        if (!behaviour.IsOpen)
            return;
        var unfollow = behaviour.Ended.Follow(() => TutorialSystem.BreakOff(behaviour.IntroTutorialId));
        try
        {
            await TutorialSystem.Start(behaviour.IntroTutorialId, () => stepsIntro(data), group);
        }
        finally
        {
            unfollow();
        }
    }

    /// <summary>The main screen of an event of games has opened: what a streak is worth there is said when its moment has come.</summary>
    public static Task TryStartStreakTutorial(TLEEventPromoBehaviour? promo) => promo == null || TutorialSystem.active ? Task.CompletedTask : promo.TryStartStreakTutorial();

    /// <summary>The first points lead to a ranking.</summary>
    public static Task StartLeaderboard(MinigamesMainScreen.Data data) =>
        data.promo is TLEEventPromoBehaviour { HasLeaderboard: true, Leaderboard: not null } promo ? promo.StartLeaderboardTutorial(data) : Task.CompletedTask;

    /// <summary>The event's main screen, for lessons that it begins when it opens. One whose turn comes when the screen has gone waits for the next opening.</summary>
    /// <param name="active">Nothing may lie over it.</param>
    public static Task<MinigamesMainScreen> GetMainScreen(bool active = false) =>
        ScreenController.Instance.HasInStack<MinigamesMainScreen>() ? TutorialHelpers.WaitForScreen<MinigamesMainScreen>(active) : throw new ClearTutorialException();

    /// <summary>The player's place among others, and the name that stands there.</summary>
    /// <param name="data">What the screen shows.</param>
    /// <param name="character">Who explains it.</param>
    /// <param name="placeText">What the place is about.</param>
    /// <param name="nameText">Asks for a name, if there is none yet.</param>
    public static async Task LeaderboardSteps(MinigamesMainScreen.Data data, CharacterData character, LString placeText, LString nameText)
    {
        var screen = await GetMainScreen();
        screen.Tabs.SetActiveTab(0);
        await .5f;
        var player = screen.Leaderboard.PlayerCellView ?? throw new AbortTutorialException("Cannot find personal leaderboard score");
        await TutorialSteps.AnyTap().AddPulsation(player).ShowText(placeText, character, Pivot.topLeft);
        var status = Status.InstanceReadonly;
        if (status.nickname != Status.DefaultPlayerName.ToLocalizedString(status.langISO))
            return;
        var profile = await ScreenController.Screen<ProfileScreen>().Show(true);
        await TutorialSteps.Condition(() => App.Pointers.IsSelected(profile.NameField) || !profile.opened).AllowUIObject(profile.NameField).ShowText(nameText, character, Pivot.bottomLeft);
        await TutorialSteps.AllowScreen(profile).AddArrow(profile.ConfirmButton);
        await data.Preload();
        await screen.Leaderboard.Setup(data);
    }

    /// <summary>Explains what a game that was won has brought.</summary>
    public static async Task GameAwardSteps(CharacterData character, LString tutorialText)
    {
        var screen = await TutorialHelpers.WaitForScreen<MinigameLevelAwardsScreen>();
        await 1f;
        await TutorialSteps.AnyTap().AddArrow(screen.scoreTextArea, Pivot.middleTop).ShowText(tutorialText, character, Pivot.bottomLeft);
    }

    /// <summary>Says something about the award that the player has just reached.</summary>
    public static async Task StageAwardSteps(CharacterData character, LString tutorialText, Pivot pivot)
    {
        var step = TutorialStep.Start().ShowText(tutorialText, character, pivot);
        // A click that was meant for the game must not end it.
        await 1f;
        await step.FinishOnAnyTap();
    }

    /// <summary>The icon of an event, once nothing lies over it.</summary>
    public static async Task<EventIconView> GetEventButton(EventData eventData)
    {
        await ScreenController.Instance.CloseAllScreens();
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        return main.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator is { Behaviour: not null } mediator && eventData.Equals(mediator.Config))
            // The event has just ended.
            ?? throw new ClearTutorialException();
    }
}
