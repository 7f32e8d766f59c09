using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// Introduces the dog to the player, step by step. GameSceneFarmDog.Waits.cs contains what the player does between the steps.
public sealed partial class GameSceneFarmDog : ILockable
{
    readonly NestedLock _lock = new();

    /// <summary>Whether a wait was over when the farm loaded. The camera then moves to the doghouse once, because the player can continue there.</summary>
    bool _needFocusOnSlot;

    /// <summary>The steps of the introduction, in their order.</summary>
    public enum DogState
    {
        /// <summary>No step is due, because the introduction hasn't begun, the player is waiting for the dog, or all steps were shown.</summary>
        None = 0,

        /// <summary>A screen shows when the dog will arrive.</summary>
        UnlockDogTeaser = 1,

        /// <summary>A scenario shows the dog's arrival.</summary>
        UnlockDogFinish = 2,

        /// <summary>The player names the dog and collects its first reward.</summary>
        FirstRewardTutorial = 3,

        /// <summary>A scenario shows the start of the doghouse's construction, and a screen shows when the house will be finished.</summary>
        DoghouseStart = 4,
    }

    /// <summary>The event that is dispatched after the scenario in which construction of the doghouse starts.</summary>
    public readonly record struct DoghouseBuildStarted : EventManager.IEvent;

    /// <summary>Whether a step is being shown. No other step starts in the meantime.</summary>
    public bool Locked => _lock.Locked;

    /// <summary>Whether <see cref="TryShowDoghouseBuildStart"/> has something to show. It is then called as soon as no screen is open.</summary>
    public bool CanShowAutoScreens =>
        !Locked && (_needFocusOnSlot || CanShowDogTeaser || CanShowUnlockDogFinish || CanShowFirstRewardTutorial || CanShowDoghouseStart);

    // A step that no longer fits the profile is never shown, for example the start of the construction if the player has bought a doghouse in the meantime.
    public bool CanShowDogTeaser => Next == DogState.UnlockDogTeaser && !Dog.UnlockedDog && FarmDogData.Instance.GetRequirement() is null;
    public bool CanShowUnlockDogFinish => Next == DogState.UnlockDogFinish && Dog.UnlockedDog;
    public bool CanShowFirstRewardTutorial => Next == DogState.FirstRewardTutorial && CanClaimDailyReward;
    public bool CanShowDoghouseStart => Next == DogState.DoghouseStart && Dog is { UnlockedDog: true, BuiltAnyDoghouse: false };

    /// <summary>Whether the <see cref="FarmDogUnlockTooltip"/> may show the remaining time. False while a scenario or tutorial about the dog is due.</summary>
    public bool CanShowTimer => Next is DogState.None or DogState.UnlockDogTeaser;

    /// <summary>The step that is due. It is stored on the device. During a restart, the stored data is gone, so there is none.</summary>
    static DogState Next
    {
        get => LocalStorage.Player == null ? DogState.None : Storage.Player().needShowState;
        set => Storage.Player().needShowState = value;
    }

    public LockInstance Lock() => _lock.Lock();
    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Shows the steps that are due, of which the start of the doghouse's construction is only the last one.</summary>
    public async Task TryShowDoghouseBuildStart()
    {
        if (Locked)
            return;
        using var busy = Lock();
        if (CanShowDogTeaser)
        {
            // The player must unlock the dog before the next step.
            Next = DogState.None;
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
            return;
        }
        if (_needFocusOnSlot)
            await FocusOnDoghouse();
        if (CanShowUnlockDogFinish)
            await ShowArrival();
        if (CanShowFirstRewardTutorial)
        {
            // Unlike the scenarios, the tutorial isn't repeated if the game closes before its end.
            Next = DogState.DoghouseStart;
            await TutorialSystem.Start(FirstRewardTutorialSteps);
        }
        if (CanShowDoghouseStart)
            await ShowDoghouseStart();
    }

    async Task FocusOnDoghouse()
    {
        _needFocusOnSlot = false;
        if (DoghouseEntity is { } doghouse)
            using (ScreenController.LockScreen())
                await WorldController.Instance!.CameraController.MoveCameraTo(doghouse.Object.WorldPosition);
    }

    async Task ShowArrival()
    {
        await Scenario.Start(FarmDogData.Instance.unlockDogFinish);
        Next = DogState.FirstRewardTutorial;
        await SpawnFarmDog();
    }

    /// <summary>Runs as a tutorial: the player names the dog and collects its first reward.</summary>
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
        // The camera zooms in as far as the scene allows.
        await camera.MoveCameraTo(dog.Object.WorldPosition, customSize: 0);
        await TutorialSteps.ForceTapWorld(dog, finish: false, addArrow: false)
            .AllowUIObject(dog.DogEntityTooltip?.RewardRoot.Object, pivot: Pivot.middleTop)
            .AddFinishCondition(() => !CanClaimDailyReward);
        Track(AnalyticsEvent.FarmDogStatStep.GotDogFirstReward);
        await camera.MoveCameraTo(dog.Object.WorldPosition, size);
        // The player should see the reward arrive before the next scenario starts.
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

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneFarmDog, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public DogState needShowState;
    }
}
