using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Brings the dog to the farm: how it arrives, gets its name and its house, and what it finds each day.</summary>
/// <remarks>What the player has been shown of that belongs to the device; all else is in the <see cref="FarmDog"/> module.</remarks>
public sealed class GameSceneFarmDog : WorldComponent<GameSceneFarmDog>, ILockable
{
    /// <summary>Of the view on the dog, while it gets its name.</summary>
    const float CloseSize = .5f;

    Timer? _dailyRewardTimer;
    FarmDogEntityBehaviour? _dogEntity;
    bool _hasCome;

    /// <summary>Something became ready while the player was away.</summary>
    bool _needFocusOnSlot;

    /// <summary>The work on the doghouse has begun.</summary>
    public readonly record struct DoghouseBuildStarted : EventManager.IEvent;

    public FarmDoghouseEntityBehaviour? DoghouseEntity => GameScenePlayerCity.Get(Scene)?.GetSlot(FarmDogData.Instance.doghouseSlot) as FarmDoghouseEntityBehaviour;

    public FarmMainHouseBehaviour? FarmMainHouseEntity => GameScenePlayerCity.Get(Scene)?.GetSlot<FarmMainHouseBehaviour>();

    public bool Locked { get; private set; }

    public bool CanShowDogEntityTooltip => _dogEntity.Alive() is { CanShowDogEntityTooltip: true };

    public bool IsDogEntityTooltipShown => _dogEntity.Alive() is { CanShowDogEntityTooltip: false };

    public bool CanClaimDailyReward => Dog.CanClaimDailyReward(GameTime.timezone);

    /// <summary>The player knows of what is being waited for.</summary>
    public bool CanShowTimer => Next < DogState.UnlockDogFinish;

    public bool CanShowDogTeaser => Next == DogState.UnlockDogTeaser && !Dog.UnlockedDog && FarmDogData.Instance.GetRequirement() is null;

    public bool CanShowUnlockDogFinish => Next == DogState.UnlockDogFinish && Dog.UnlockedDog;

    public bool CanShowFirstRewardTutorial => Next == DogState.FirstRewardTutorial && CanClaimDailyReward;

    public bool CanShowDoghouseStart => Next == DogState.DoghouseStart && Dog is { UnlockedDog: true, BuiltAnyDoghouse: false };

    public bool CanShowAutoScreens => !Locked && (_needFocusOnSlot || CanShowDoghouseStart || CanShowDogTeaser || CanShowUnlockDogFinish || CanShowFirstRewardTutorial);

    static FarmDog Dog => FarmDog.InstanceReadonly;
    static StorageData Stored => Storage.Player();

    /// <summary>Signs and automatic screens still ask while a player leaves, when there is nobody left to tell.</summary>
    static DogState Next => LocalStorage.Player == null ? DogState.None : Stored.needShowState;

    public LockInstance Lock()
    {
        Locked = true;
        return new(this);
    }

    void ILockable.Unlock(LockInstance token) => Locked = false;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        _needFocusOnSlot = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        if (!Dog.UnlockedDog)
            Own(FarmDog.Follow(OnFarmDogChanged));
        if (!Dog.UnlockedDog && FarmDogData.Instance.GetRequirement() is { } requirement)
        {
            TrackQuest();
            var waiting = Await.GetAwaiter(requirement);
            waiting.OnCompleted(OnDogPrerequisitesCompleted);
            Own(() => waiting.Cancel(OnDogPrerequisitesCompleted));
            return;
        }
        DoghouseEntity?.UpdateDogState();
        if (!CanShowUnlockDogFinish)
            SpawnFarmDog().Forget();
    }

    /// <summary>Tells the player of the paw prints, if it is time for that.</summary>
    public bool TryStartDogQuest()
    {
        if (Dog.UnlockedDog || !Dog.endTime.IsNull || QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) is not ScenarioClientQuestBehavior { CanStart: true } quest)
            return false;
        quest.Start().Forget();
        return true;
    }

    /// <summary>Takes the step whose time has come, or shows how long it still takes.</summary>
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

    /// <summary>Tells the player whatever is new about the dog, one thing after the other.</summary>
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
        {
            _needFocusOnSlot = false;
            if (DoghouseEntity is { } doghouse)
                using (ScreenController.LockScreen())
                    await WorldController.Instance!.CameraController.MoveCameraTo(doghouse.Object.WorldPosition);
        }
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
        {
            Track(AnalyticsEvent.FarmDogStatStep.DogHouseCutscene1Started);
            var scene = FarmDogData.Instance.buildDoghouseStart;
            using var quiet = await Scenario.WaitForTurn(scene);
            await Scenario.Start(scene, lockInstance: quiet);
            Stored.needShowState = DogState.None;
            EventManager.Instance.Dispatch(new DoghouseBuildStarted());
            Track(AnalyticsEvent.FarmDogStatStep.DogHouseWindowShowed);
            // Without a free lot there is nothing to count down to.
            if (!Dog.endTime.IsNull)
                await ScreenController.Screen<FarmDogTeaserScreen>().Show().WaitForClose();
        }
    }

    /// <param name="showDogEntityTooltip">When there is nothing today, the dog tells when there will be.</param>
    /// <returns>Whether the player got something.</returns>
    public async Task<bool> TryClaimDailyReward(bool showDogEntityTooltip)
    {
        if (_dogEntity.Alive() is not { } dog)
            return false;
        if (!CanClaimDailyReward)
        {
            if (showDogEntityTooltip)
                dog.ShowEntityTooltip(showDream: false);
            return false;
        }
        var response = await new FarmDog.TryClaimDailyReward { timezone = GameTime.timezone };
        dog.OnClaimedReward();
        StartDailyRewardTimer();
        DropSystem.Drop(response.rewards ?? [], dog.Object.WorldPosition);
        return true;
    }

    protected override void OnDestroy()
    {
        _dailyRewardTimer?.Stop();
        base.OnDestroy();
    }

    static void Track(AnalyticsEvent.FarmDogStatStep step) => AnalyticsEvent.DogProgress(step).ClientTrack();

    /// <summary>Who buys a doghouse before they have a dog gets one with it.</summary>
    void OnFarmDogChanged()
    {
        if (Dog.BuiltPremiumDoghouse)
            SpawnFarmDog().Forget();
    }

    void OnDogPrerequisitesCompleted()
    {
        Stored.needShowState = DogState.UnlockDogTeaser;
        DoghouseEntity?.UpdateDogState();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>The statistics want to know who hears of the dog, and who goes to look for it.</summary>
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

    /// <summary>The player gives it a name, and gets what it has brought.</summary>
    async Task FirstRewardTutorialSteps()
    {
        if (_dogEntity.Alive() is not { } dog)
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

    async Task SpawnFarmDog()
    {
        if (!Dog.UnlockedDog || _hasCome || GameSceneMovables.Get(Scene) is not { } movables)
            return;
        _hasCome = true;
        _dogEntity = await movables.SpawnEntity<FarmDogEntityBehaviour>(FarmDogData.Instance.dogEntityData);
        _dogEntity?.SetPosition(DoghouseEntity?.GetEntrancePosition(MovableMoveType.Pedestrian) ?? default);
        StartDailyRewardTimer();
    }

    void StartDailyRewardTimer() =>
        Timer.SetTimeout(ref _dailyRewardTimer, () => _dogEntity.Alive()?.ShowEntityTooltip(showDream: false), Dog.NextDailyRewardTime(GameTime.timezone));

    /// <summary>What the player has to be shown next.</summary>
    public enum DogState
    {
        None = 0,
        UnlockDogTeaser = 1,
        UnlockDogFinish = 2,
        FirstRewardTutorial = 3,
        DoghouseStart = 4,
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneFarmDog, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public DogState needShowState;
    }
}
