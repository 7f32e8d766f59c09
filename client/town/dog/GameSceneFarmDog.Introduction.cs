using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// Introduces the dog in steps, from the quest that announces it to its own house. Next is the step that the player sees next; the device stores it.
// Another part of the class lists the steps, and decides whether the next one is due.
public sealed partial class GameSceneFarmDog : ILockable
{
    /// <summary>The camera's size in the tutorial about the dog's reward. It is below the allowed minimum, so the camera zooms in as far as possible.</summary>
    const float CloseSize = .5f;

    readonly NestedLock _lock = new();

    /// <summary>Whether the player could unlock the dog or build its house when the scene loaded. The camera then moves to the doghouse.</summary>
    bool _needFocusOnSlot;

    /// <summary>The event that is dispatched after the scenario in which construction of the doghouse starts.</summary>
    public readonly record struct DoghouseBuildStarted : EventManager.IEvent;

    /// <summary>Whether a step is being shown. No other step starts in the meantime.</summary>
    public bool Locked => _lock.Locked;

    /// <summary>Whether <see cref="TryShowDoghouseBuildStart"/> has something to show. It is then called as soon as no screen is open.</summary>
    public bool CanShowAutoScreens =>
        !Locked && (_needFocusOnSlot || CanShowDoghouseStart || CanShowDogTeaser || CanShowUnlockDogFinish || CanShowFirstRewardTutorial);

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Starts the quest that announces the dog, if it is available.</summary>
    /// <returns>Whether the quest was started.</returns>
    public bool TryStartDogQuest()
    {
        var quest = QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) as ScenarioClientQuestBehavior;
        if (Dog.UnlockedDog || !Dog.endTime.IsNull || quest is not { CanStart: true })
            return false;
        quest.Start().Forget();
        return true;
    }

    /// <summary>Unlocks the dog or finishes its house, if the countdown for it has ended. Otherwise shows the remaining time.</summary>
    /// <remarks>Called when the player clicks the doghouse, its empty lot or the dog's button in the HUD.</remarks>
    public async Task TryFinishDogState()
    {
        if (Dog.endTime.IsNull || Locked)
            return;
        if (Dog.CanUnlockDogNow)
        {
            using (WorldController.Instance!.Lock())
                await new FarmDog.UnlockDog();
            Next = DogState.UnlockDogFinish;
            AutoScreenSystem.TryShowScreens().Forget();
        }
        else if (Dog.CanBuildDefaultDoghouseNow)
        {
            await new FarmDog.BuildDefaultDoghouse();
            Track(AnalyticsEvent.FarmDogStatStep.DogHouseCutscene2Started);
            await Scenario.Start(FarmDogData.Instance.buildDoghouseFinish);
        }
        else
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
    }

    /// <summary>Shows the steps that are due, of which the start of the doghouse's construction is only the last one.</summary>
    public async Task TryShowDoghouseBuildStart()
    {
        if (Locked)
            return;
        if (CanShowDogTeaser)
        {
            Next = DogState.None;
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
            return;
        }
        using var busy = Lock();
        if (_needFocusOnSlot)
            await FocusOnDoghouse();
        // Each step makes the next one due, so usually all three follow each other. The next step is stored after a scenario, so that the
        // scenario is repeated if the game ends during it. The tutorial isn't repeated.
        if (CanShowUnlockDogFinish)
        {
            await Scenario.Start(FarmDogData.Instance.unlockDogFinish);
            Next = DogState.FirstRewardTutorial;
            await SpawnFarmDog();
        }
        if (CanShowFirstRewardTutorial)
        {
            Next = DogState.DoghouseStart;
            await TutorialSystem.Start(FirstRewardTutorialSteps);
        }
        if (CanShowDoghouseStart)
            await ShowDoghouseStart();
    }

    internal static void Track(AnalyticsEvent.FarmDogStatStep step) => AnalyticsEvent.DogProgress(step).ClientTrack();

    /// <summary>Waits for the quest that announces the dog, or shows at the doghouse which step comes next. Called when the farm has loaded.</summary>
    void PrepareIntroduction()
    {
        _needFocusOnSlot = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        if (Dog.UnlockedDog || FarmDogData.Instance.GetRequirement() is not { } quest)
        {
            DoghouseEntity?.UpdateDogState();
            return;
        }
        Own(new FarmDogQuestTracker());
        var completion = Await.GetAwaiter(quest);
        completion.OnCompleted(OnDogPrerequisitesCompleted);
        Own(() => completion.Cancel(OnDogPrerequisitesCompleted));
    }

    /// <summary>Makes the first step due. Called when the player has completed the quest that announces the dog.</summary>
    void OnDogPrerequisitesCompleted()
    {
        Next = DogState.UnlockDogTeaser;
        DoghouseEntity?.UpdateDogState();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    async Task FocusOnDoghouse()
    {
        _needFocusOnSlot = false;
        if (DoghouseEntity is { } doghouse)
            using (ScreenController.LockScreen())
                await WorldController.Instance!.CameraController.MoveCameraTo(doghouse.Object.WorldPosition);
    }

    /// <summary>Runs the tutorial in which the player names the dog and collects its first reward.</summary>
    async Task FirstRewardTutorialSteps()
    {
        if (DogEntity is not { } dog)
            return;
        await ScreenController.Instance.CloseAllScreens();
        var camera = WorldController.Instance!.CameraController;
        float size = camera.Size;
        await camera.MoveCameraTo(dog.Object.WorldPosition);
        Track(AnalyticsEvent.FarmDogStatStep.DogNameScreenShowed);
        await ScreenController.Screen<FarmDogNameScreen>().Show().AllowInTutorial();
        if (size > CloseSize)
            await camera.MoveCameraTo(dog.Object.WorldPosition, CloseSize);
        await TutorialSteps.ForceTapWorld(dog, finish: false, addArrow: false)
            .AllowUIObject(dog.DogEntityTooltip?.RewardRoot.Object, pivot: Pivot.middleTop)
            .AddFinishCondition(() => !CanClaimDailyReward);
        Track(AnalyticsEvent.FarmDogStatStep.GotDogFirstReward);
        await camera.MoveCameraTo(dog.Object.WorldPosition, size);
        await 1.2f;
    }

    async Task ShowDoghouseStart()
    {
        Track(AnalyticsEvent.FarmDogStatStep.DogHouseCutscene1Started);
        var scene = FarmDogData.Instance.buildDoghouseStart;
        using var quiet = await Scenario.WaitForTurn(scene);
        await Scenario.Start(scene, lockInstance: quiet);
        Next = DogState.None;
        EventManager.Instance.Dispatch(new DoghouseBuildStarted());
        Track(AnalyticsEvent.FarmDogStatStep.DogHouseWindowShowed);
        // The end time is null if no construction has started, because the lot of the doghouse is still locked.
        if (!Dog.endTime.IsNull)
            await ScreenController.Screen<FarmDogTeaserScreen>().Show().WaitForClose();
    }
}
