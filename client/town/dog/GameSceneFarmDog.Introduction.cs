using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// Introduces the dog in steps, from the quest that announces it to its own house.
// The next step is stored on the device. The profile contains the rest: whether the dog has arrived, whether it has a house, and the countdown for both.
public sealed partial class GameSceneFarmDog : ILockable
{
    /// <summary>The camera's size in the tutorial about the dog's reward. It is below the allowed minimum, so the camera zooms in as far as possible.</summary>
    const float CloseSize = .5f;

    /// <summary>Whether the player could unlock the dog or build its house when the scene loaded. The camera then moves to the doghouse.</summary>
    bool _needFocusOnSlot;

    /// <summary>The event that is dispatched after the scenario in which construction of the doghouse starts.</summary>
    public readonly record struct DoghouseBuildStarted : EventManager.IEvent;

    /// <summary>The steps in which the game introduces the dog. <see cref="StorageData"/> contains the next one.</summary>
    public enum DogState
    {
        /// <summary>Nothing is due. The player hasn't completed the quest that announces the dog, waits for the dog, or has seen all steps.</summary>
        None = 0,

        /// <summary>The quest is completed: a screen shows when the dog will arrive.</summary>
        UnlockDogTeaser = 1,

        /// <summary>The time is up, and the player has unlocked the dog: a scenario shows its arrival.</summary>
        UnlockDogFinish = 2,

        /// <summary>The player names the dog and collects its first reward.</summary>
        FirstRewardTutorial = 3,

        /// <summary>A scenario shows how construction of the doghouse starts.</summary>
        DoghouseStart = 4,
    }

    /// <summary>Whether a step is being shown. There is never more than one lock, because no other step starts in the meantime.</summary>
    public bool Locked { get; private set; }

    /// <summary>Whether the <see cref="FarmDogUnlockTooltip"/> may show the remaining time. False while a scenario or tutorial about the dog is due.</summary>
    public bool CanShowTimer => Next < DogState.UnlockDogFinish;

    // Whether each step is due: it is the next one, and the profile allows it.

    public bool CanShowDogTeaser => Next == DogState.UnlockDogTeaser && !Dog.UnlockedDog && FarmDogData.Instance.GetRequirement() is null;

    public bool CanShowUnlockDogFinish => Next == DogState.UnlockDogFinish && Dog.UnlockedDog;

    public bool CanShowFirstRewardTutorial => Next == DogState.FirstRewardTutorial && CanClaimDailyReward;

    public bool CanShowDoghouseStart => Next == DogState.DoghouseStart && Dog is { UnlockedDog: true, BuiltAnyDoghouse: false };

    public bool CanShowAutoScreens =>
        !Locked && (_needFocusOnSlot || CanShowDoghouseStart || CanShowDogTeaser || CanShowUnlockDogFinish || CanShowFirstRewardTutorial);

    static StorageData Stored => Storage.Player();

    /// <summary>The next step, or <see cref="DogState.None"/>. During a restart, the stored data is gone, so there is none.</summary>
    static DogState Next => LocalStorage.Player == null ? DogState.None : Stored.needShowState;

    public LockInstance Lock()
    {
        Locked = true;
        return new(this);
    }

    void ILockable.Unlock(LockInstance token) => Locked = false;

    /// <summary>Starts the quest that announces the dog, if it is available.</summary>
    /// <returns>Whether the quest was started.</returns>
    public bool TryStartDogQuest()
    {
        if (Dog.UnlockedDog
            || !Dog.endTime.IsNull
            || QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) is not ScenarioClientQuestBehavior { CanStart: true } quest)
            return false;
        quest.Start().Forget();
        return true;
    }

    /// <summary>Unlocks the dog or finishes its house, if the countdown for it has ended. Otherwise shows the remaining time.</summary>
    public async Task TryFinishDogState()
    {
        if (Dog.endTime.IsNull || Locked)
            return;
        if (Dog.CanUnlockDogNow)
        {
            using (WorldController.Instance!.Lock())
                await new FarmDog.UnlockDog();
            Stored.needShowState = DogState.UnlockDogFinish;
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

    /// <summary>Shows all steps that are due, not only the start of the doghouse's construction.</summary>
    /// <remarks>If the game ends during a scenario, the scenario is repeated at the next start. The teaser and the tutorial aren't.</remarks>
    public async Task TryShowDoghouseBuildStart()
    {
        if (Locked)
            return;
        if (CanShowDogTeaser)
        {
            Stored.needShowState = DogState.None;
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
            return;
        }
        using var busy = Lock();
        if (_needFocusOnSlot)
            await FocusOnDoghouse();
        // Each step makes the next one due, so usually all three follow each other.
        if (CanShowUnlockDogFinish)
        {
            await Scenario.Start(FarmDogData.Instance.unlockDogFinish);
            Stored.needShowState = DogState.FirstRewardTutorial;
            await SpawnFarmDog();
        }
        if (CanShowFirstRewardTutorial)
        {
            Stored.needShowState = DogState.DoghouseStart;
            await TutorialSystem.Start(FirstRewardTutorialSteps);
        }
        if (CanShowDoghouseStart)
            await ShowDoghouseStart();
    }

    static void Track(AnalyticsEvent.FarmDogStatStep step) => AnalyticsEvent.DogProgress(step).ClientTrack();

    /// <summary>Waits for the quest that announces the dog, or shows at the doghouse which step comes next. Called when the farm has loaded.</summary>
    void PrepareIntroduction()
    {
        _needFocusOnSlot = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        if (!Dog.UnlockedDog && FarmDogData.Instance.GetRequirement() is { } quest)
            WaitForQuest(quest);
        else
            DoghouseEntity?.UpdateDogState();
    }

    /// <summary>Makes the first step due as soon as the player has completed the quest that announces the dog.</summary>
    void WaitForQuest(Requirement requirement)
    {
        TrackQuest();
        var waiting = Await.GetAwaiter(requirement);
        waiting.OnCompleted(OnDogPrerequisitesCompleted);
        Own(() => waiting.Cancel(OnDogPrerequisitesCompleted));
    }

    /// <summary>Tells analytics when the quest that announces the dog becomes available, and when the player starts it.</summary>
    /// <remarks>Each of the two handlers removes itself after its first report.</remarks>
    void TrackQuest()
    {
        var quest = FarmDogData.Instance.dogRequiredQuest;
        Action? stopWaiting = null, stopFollowing = null;
        stopWaiting = EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(e =>
        {
            if (!e.quest.data.Equals(quest))
                return;
            stopWaiting?.Invoke();
            Track(AnalyticsEvent.FarmDogStatStep.QuestIconShowed);
        });
        stopFollowing = Quests.Follow(() =>
        {
            if (QuestSystem.GetAvailableQuest(quest) is not { running: true })
                return;
            stopFollowing?.Invoke();
            Track(AnalyticsEvent.FarmDogStatStep.QuestStarted);
        });
        Own(stopWaiting);
        Own(stopFollowing);
    }

    void OnDogPrerequisitesCompleted()
    {
        Stored.needShowState = DogState.UnlockDogTeaser;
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
        Stored.needShowState = DogState.None;
        EventManager.Instance.Dispatch(new DoghouseBuildStarted());
        Track(AnalyticsEvent.FarmDogStatStep.DogHouseWindowShowed);
        // The end time is null if no construction has started, because the lot of the doghouse is still locked.
        if (!Dog.endTime.IsNull)
            await ScreenController.Screen<FarmDogTeaserScreen>().Show().WaitForClose();
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneFarmDog, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public DogState needShowState;
    }
}
