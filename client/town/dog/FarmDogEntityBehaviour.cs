using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The dog beside its house. A click collects its daily reward, or makes the dog happy.</summary>
/// <remarks>Other parts choose the dog's animations (Moods), and let it dream of a house (Houses).</remarks>
public sealed partial class FarmDogEntityBehaviour : CharacterBehaviour
{
    /// <summary>The height of tooltips above the dog, in world units.</summary>
    const float TooltipHeight = .75f;

    /// <summary>The offset from the dog to the point on which the camera is centred, in cells. It leaves space for the dog's tooltip.</summary>
    static readonly Vector2 TooltipViewOffset = new(-1, -1);

    readonly SoundEmitterSequiential _soundEmitter = new() { sounds = [Bark("dog"), Bark("dogYap"), Bark("dogWoof")] };

    /// <summary>Whether this click opens the dog's tooltip if there is no reward to collect. False if the dog already had one when the press began.</summary>
    /// <remarks>It must be stored, because the press usually closes the tooltip before <see cref="OnTap"/> handles the click.</remarks>
    bool _showDogEntityTooltip = true;

    public FarmDogEntityBehaviour() => Object.AddChild(_soundEmitter);

    /// <summary>The tooltip above the dog, or null if none was shown yet.</summary>
    public FarmDogEntityTooltip? DogEntityTooltip { get => field.Alive(); private set; }

    public bool CanShowDogEntityTooltip => DogEntityTooltip is not { Shown: true };

    /// <summary>The priority of clicks. It is higher than that of the doghouse, so that a click on both goes to the dog.</summary>
    public override int tapPriority => (Farm?.DoghouseEntity?.tapPriority ?? 0) + 1;

    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    public void SetPosition(Vector3 position) => Object.WorldPosition = position;

    /// <summary>Opens the tooltip above the dog. Moves the camera there if the tooltip shows the dog's name.</summary>
    /// <param name="showDream">True shows the dog's dream. False shows its reward, or its name and the time until the next reward.</param>
    public void ShowEntityTooltip(bool showDream)
    {
        if (DogEntityTooltip is not { } tooltip)
        {
            DogEntityTooltip = tooltip = ui.AddUI(new FarmDogEntityTooltip(), TooltipHeight);
            tooltip.OnClosed += UpdateDoghouse;
        }
        if (!showDream && Farm is { CanClaimDailyReward: false })
            WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: TooltipViewOffset);
        tooltip.Show(this, showDream).Forget();
        UpdateDoghouse();
    }

    /// <summary>Called when the player has collected the daily reward, with a click on the dog or on its house.</summary>
    public void OnClaimedReward()
    {
        DogEntityTooltip?.Close();
        PlayAnimation(AnimationState.Happy);
    }

    public override void OnTapStarted()
    {
        _showDogEntityTooltip = CanShowDogEntityTooltip;
        base.OnTapStarted();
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

    /// <summary>Closes the tooltip when a scenario with the dog starts, and restores the dog's state when it ends.</summary>
    /// <remarks>Does nothing if a restart ends the scenario, because there is no profile any more.</remarks>
    void OnScenarioChanged(Scenario scenario)
    {
        if (Profile.current == null || !scenario.HasCharacter(FarmDogData.Instance.dogEntityData))
            return;
        if (scenario.IsActive)
        {
            DogEntityTooltip?.Close();
            return;
        }
        UpdateView(showIdle: true, keepStateIfHappy: true);
        if (Farm is { CanClaimDailyReward: true })
            ShowEntityTooltip(showDream: false);
        else
            UpdateDoghouse();
    }

    /// <summary>Updates the sign of the doghouse, which is hidden while the dog has a tooltip. Does nothing during scenarios, which hide all signs.</summary>
    void UpdateDoghouse()
    {
        if (!Scenario.IsLetterboxActive)
            Farm?.DoghouseEntity?.UpdateTooltips();
    }

    static SoundData Bark(string sound) => new() { asset = { guid = sound }, minPitch = .96f, maxPitch = 1.04f };
}
