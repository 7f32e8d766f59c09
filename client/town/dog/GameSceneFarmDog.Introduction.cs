using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// Introduces the dog to the player, step by step: a screen that announces it, its arrival, its name and first reward, and the start of its house.
// GameSceneFarmDog.Steps.cs decides which step is due. Between the steps, the player waits for the dog and for its house.
public sealed partial class GameSceneFarmDog : ILockable
{
    /// <summary>The camera's size in the tutorial about the dog's reward. It is below the allowed minimum, so the camera zooms in as far as possible.</summary>
    const float CloseSize = .5f;

    readonly NestedLock _lock = new();

    /// <summary>Whether a wait was over when the scene loaded. The camera then moves to the doghouse, where the player can continue.</summary>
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
        // Each step makes the next one due: the scenarios at their end, so that they are repeated if the game closes before, the tutorial at its start.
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
