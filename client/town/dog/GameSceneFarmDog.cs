using Corvane.Gui.Shell;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Adds the dog to the farm, and gives the player its daily rewards.</summary>
/// <remarks>The other parts introduce the dog to the player: its arrival, its name and its house.</remarks>
public sealed partial class GameSceneFarmDog : WorldComponent<GameSceneFarmDog>
{
    /// <summary>Whether the dog was added to the scene. This is tried only once. If it fails, the dog comes when the farm is loaded again.</summary>
    bool _isDogAdded;

    /// <summary>Opens the dog's tooltip when its next reward is ready.</summary>
    Timer? _dailyRewardTimer;

    /// <summary>The doghouse, or its empty lot.</summary>
    public FarmDoghouseEntityBehaviour? DoghouseEntity =>
        GameScenePlayerCity.Get(Scene)?.GetSlot(FarmDogData.Instance.doghouseSlot) as FarmDoghouseEntityBehaviour;

    /// <summary>The farmhouse. Before the dog arrives, its eyes appear in a window there.</summary>
    public FarmMainHouseBehaviour? FarmMainHouseEntity => GameScenePlayerCity.Get(Scene)?.GetSlot<FarmMainHouseBehaviour>();

    /// <summary>Whether the dog has arrived and has no open tooltip.</summary>
    public bool CanShowDogEntityTooltip => DogEntity is { CanShowDogEntityTooltip: true };

    public bool IsDogEntityTooltipShown => DogEntity?.DogEntityTooltip is { Shown: true };

    public bool CanClaimDailyReward => Dog.CanClaimDailyReward(GameTime.timezone);

    /// <summary>The dog in the scene. Null before it has arrived, and while it is loading.</summary>
    FarmDogEntityBehaviour? DogEntity { get => field.Alive(); set; }

    /// <summary>The state of the dog in the player's profile.</summary>
    static FarmDog Dog => FarmDog.InstanceReadonly;

    public override void WorldLoaded()
    {
        PrepareIntroduction();
        // The dog is added now, or after the scenario with its arrival. A premium doghouse comes with the dog, without that scenario.
        if (!Dog.UnlockedDog)
            Own(FarmDog.Follow(OnFarmDogChanged));
        else if (!CanShowUnlockDogFinish)
            SpawnFarmDog().Forget();
    }

    /// <summary>Collects the dog's daily reward. Does nothing before the dog has arrived.</summary>
    /// <param name="showDogEntityTooltip">Whether the dog shows the time until its next reward if there is none now.</param>
    /// <returns>Whether there was a reward.</returns>
    public async Task<bool> TryClaimDailyReward(bool showDogEntityTooltip)
    {
        if (DogEntity is not { } dog)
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

    /// <summary>Adds the dog if the player buys a premium doghouse before the dog has arrived.</summary>
    void OnFarmDogChanged()
    {
        if (Dog.BuiltPremiumDoghouse)
            SpawnFarmDog().Forget();
    }

    /// <summary>Adds the dog in front of its house. Does nothing if it was already added, or if the player hasn't unlocked it.</summary>
    async Task SpawnFarmDog()
    {
        if (_isDogAdded || !Dog.UnlockedDog || GameSceneMovables.Get(Scene) is not { } movables)
            return;
        _isDogAdded = true;
        DogEntity = await movables.SpawnEntity<FarmDogEntityBehaviour>(FarmDogData.Instance.dogEntityData);
        DogEntity?.SetPosition(DoghouseEntity?.GetEntrancePosition(MovableMoveType.Pedestrian) ?? default);
        StartDailyRewardTimer();
    }

    /// <summary>Waits for the next reward. If one is ready now, the tooltip opens in the next frame.</summary>
    void StartDailyRewardTimer() =>
        Timer.SetTimeout(ref _dailyRewardTimer, () => DogEntity?.ShowEntityTooltip(showDream: false), Dog.NextDailyRewardTime(GameTime.timezone));
}
