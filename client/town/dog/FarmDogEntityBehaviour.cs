using Corvane.Story;
using Corvane.Streets;

namespace Corvane.Town;

/// <summary>The dog beside its house. A click collects its daily reward, or makes the dog happy. It walks only in scenarios.</summary>
/// <remarks>Other parts show its tooltip (Tooltip), choose its animations (Moods), and let it dream of a house (Houses).</remarks>
public sealed partial class FarmDogEntityBehaviour : CharacterBehaviour
{
    readonly SoundEmitterSequiential _soundEmitter = new() { sounds = [Bark("dog"), Bark("dogYap"), Bark("dogWoof")] };

    public FarmDogEntityBehaviour() => Object.AddChild(_soundEmitter);

    /// <summary>The priority of clicks. It is higher than that of the doghouse, so that a click on both goes to the dog.</summary>
    public override int tapPriority => (Farm?.DoghouseEntity?.tapPriority ?? 0) + 1;

    /// <summary>The part of the farm that controls the dog and its rewards. Null in other scenes.</summary>
    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);
    static FarmDog Dog => FarmDog.InstanceReadonly;

    public void SetPosition(Vector3 position) => Object.WorldPosition = position;

    /// <summary>Called when the player has collected the daily reward, with a click on the dog or on its house.</summary>
    public void OnClaimedReward()
    {
        DogEntityTooltip?.Close();
        PlayAnimation(AnimationState.Happy);
    }

    protected override async Task OnSpawn()
    {
        await base.OnSpawn();
        FollowHouses();
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(changed => OnScenarioChanged(changed.scenario)));
        StartAnimations();
    }

    protected override async Task OnTap()
    {
        await base.OnTap();
        if (DreamOffer is { } offer)
        {
            // The dog is dreaming of a doghouse that is on sale.
            DogEntityTooltip?.Close();
            offer.ShowScreen().Forget();
            return;
        }
        _soundEmitter.PlayRandomSound();
        if (Farm is not { } farm)
            return;
        bool hasClaimed = await farm.TryClaimDailyReward(_showDogEntityTooltip);
        if (!hasClaimed)
            ShowAffection();
    }

    /// <summary>Closes the tooltip when a scenario with the dog starts. When it ends, shows the dog's mood and its reward.</summary>
    void OnScenarioChanged(Scenario scenario)
    {
        // If a restart ends the scenario, there is no profile any more.
        if (Profile.current == null || !scenario.HasCharacter(FarmDogData.Instance.dogEntityData))
            return;
        if (scenario.IsActive)
        {
            DogEntityTooltip?.Close();
            return;
        }
        // A happy dog with a house stays happy, and a sad one doesn't start to dream now.
        UpdateView(showIdle: true, keepStateIfHappy: true);
        if (Farm is { CanClaimDailyReward: true })
            ShowEntityTooltip(showDream: false);
        else
            UpdateDoghouse();
    }

    static SoundData Bark(string sound) => new() { asset = { guid = sound }, minPitch = .96f, maxPitch = 1.04f };
}
