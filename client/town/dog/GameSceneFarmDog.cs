using Corvane.Gui.Shell;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Adds the dog to the farm, and gives the player its daily rewards.</summary>
/// <remarks>The other part introduces the dog to the player: its arrival, its name and its house.</remarks>
public sealed partial class GameSceneFarmDog : WorldComponent<GameSceneFarmDog>
{
    /// <summary>The timer that opens the dog's tooltip when its next reward is ready.</summary>
    Timer? _dailyRewardTimer;

    FarmDogEntityBehaviour? _dogEntity;

    /// <summary>Whether the dog is in the scene, or is being loaded. There can be only one.</summary>
    bool _hasCome;

    public FarmDoghouseEntityBehaviour? DoghouseEntity =>
        GameScenePlayerCity.Get(Scene)?.GetSlot(FarmDogData.Instance.doghouseSlot) as FarmDoghouseEntityBehaviour;

    public FarmMainHouseBehaviour? FarmMainHouseEntity => GameScenePlayerCity.Get(Scene)?.GetSlot<FarmMainHouseBehaviour>();

    /// <summary>Whether the dog has arrived and has no open tooltip.</summary>
    public bool CanShowDogEntityTooltip => _dogEntity.Alive() is { CanShowDogEntityTooltip: true };

    /// <summary>Whether the dog has an open tooltip.</summary>
    public bool IsDogEntityTooltipShown => _dogEntity.Alive()?.DogEntityTooltip is { Shown: true };

    public bool CanClaimDailyReward => Dog.CanClaimDailyReward(GameTime.timezone);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    public override void WorldLoaded()
    {
        // If the dog or its house is ready, the introduction begins with a look at the doghouse.
        _needFocusOnSlot = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        if (Dog.UnlockedDog)
        {
            DoghouseEntity?.UpdateDogState();
            // If the scenario with the dog's arrival is due, the dog is added only after it.
            if (!CanShowUnlockDogFinish)
                SpawnFarmDog().Forget();
            return;
        }
        Own(FarmDog.Follow(OnFarmDogChanged));
        if (FarmDogData.Instance.GetRequirement() is { } quest)
            WaitForQuest(quest);
        else
            DoghouseEntity?.UpdateDogState();
    }

    /// <summary>Collects the dog's daily reward. Does nothing before the dog has arrived.</summary>
    /// <param name="showDogEntityTooltip">Whether the dog shows the time until its next reward if there is none now.</param>
    /// <returns>Whether there was a reward.</returns>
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

    protected override void OnDestroy() => _dailyRewardTimer?.Stop();

    /// <summary>Adds the dog to the scene if the player buys a premium doghouse before the dog has arrived.</summary>
    void OnFarmDogChanged()
    {
        if (Dog.BuiltPremiumDoghouse)
            SpawnFarmDog().Forget();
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
}
