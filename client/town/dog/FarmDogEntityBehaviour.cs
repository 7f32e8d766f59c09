using Corvane.Events;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The dog beside its house. A click collects its daily reward, or makes the dog happy.</summary>
/// <remarks>The other part chooses the dog's animations, and decides when it dreams of a house.</remarks>
public sealed partial class FarmDogEntityBehaviour : CharacterBehaviour
{
    /// <summary>The height of tooltips above the dog, in world units.</summary>
    const float TooltipHeight = .75f;

    /// <summary>The offset from the dog to the point on which the camera is centred, in cells. It leaves space for the dog's tooltip.</summary>
    static readonly Vector2 TooltipViewOffset = new(-1, -1);

    /// <summary>The offset of the hearts that appear when the player clicks the dog, in UI units. Without it, they would cover the dog's tooltip.</summary>
    static readonly Vector2 HeartsAside = new(122, -96);

    readonly SoundEmitterSequiential _soundEmitter = new() { sounds = [Bark("dog"), Bark("dogYap"), Bark("dogWoof")] };
    HeartsTooltip? _heartsTooltip;

    /// <summary>Whether this click opens the dog's tooltip if there is no reward to collect. False if the press has just closed the tooltip.</summary>
    bool _showDogEntityTooltip = true;

    public FarmDogEntityBehaviour() => Object.AddChild(_soundEmitter);

    /// <summary>The tooltip above the dog, or null if none was shown yet.</summary>
    public FarmDogEntityTooltip? DogEntityTooltip { get => field.Alive(); private set; }

    public bool CanShowDogEntityTooltip => DogEntityTooltip is not { Shown: true };

    /// <summary>The priority of clicks. It is higher than that of the doghouse, so that a click on both goes to the dog.</summary>
    public override int tapPriority => (Farm?.DoghouseEntity?.tapPriority ?? 0) + 1;

    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>Whether the dog can get another house: its first one, or a premium one that is on sale.</summary>
    static bool CanGetHouse => !Dog.BuiltAnyDoghouse || GetPremiumDoghousePromo() != null;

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
        OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
        if (CanGetHouse)
            OwnWhileSpawned(Promotions.Follow(OnPromoUpdated));
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(changed => OnScenarioChanged(changed.scenario)));
        // The tooltip with the dog's dream appears only while the player can see the dog.
        Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Changed = OnVisibilityChanged });
        UpdateView(showIdle: true);
    }

    protected override void OnDespawn()
    {
        _animationTimer?.Stop();
        base.OnDespawn();
    }

    protected override async Task OnTap()
    {
        await base.OnTap();
        if (DogEntityTooltip is { DreamStateActive: true } dream && GetPremiumDoghousePromo() is { } offer)
        {
            dream.Close();
            offer.ShowScreen().Forget();
            return;
        }
        _soundEmitter.PlayRandomSound();
        if (Farm is not { } farm)
            return;
        bool hasClaimed = await farm.TryClaimDailyReward(_showDogEntityTooltip);
        if (hasClaimed)
            return;
        PlayAnimation(AnimationState.Happy);
        _heartsTooltip = _heartsTooltip.Alive() ?? ui.AddUI(new HeartsTooltip(HeartsAside), TooltipHeight);
        _heartsTooltip.Show(this).Forget();
    }

    /// <summary>Cheers the dog up when it gets its first house.</summary>
    void OnFarmDogChanged()
    {
        if (Dog.BuiltAnyDoghouse && _currentAnimationState == AnimationState.Sad)
            PlayAnimation(AnimationState.Happy);
    }

    /// <summary>Closes the thought bubble with the dog's dream as soon as the dog can't get another house.</summary>
    void OnPromoUpdated()
    {
        if (CanGetHouse)
            return;
        Promotions.Changed -= OnPromoUpdated;
        // A tooltip with a reward stays open until the player collects it.
        if (Farm is { CanClaimDailyReward: false })
            DogEntityTooltip?.Close();
        // The offer has ended because the player has bought it.
        if (Dog.BuiltPremiumDoghouse)
            PlayAnimation(AnimationState.Happy);
    }

    static SoundData Bark(string sound) => new() { asset = { guid = sound }, minPitch = .96f, maxPitch = 1.04f };

    /// <returns>The current offer of a premium doghouse, or null.</returns>
    static CitySlotSkinPromoBehaviour? GetPremiumDoghousePromo() => PromoSystem.GetActivePromos(PromoLocationType.Home)
        .OfType<CitySlotSkinPromoBehaviour>()
        .FirstOrDefault(offer => offer.IsVisible && CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)?.SlotSkins.Contains(offer.Skin) == true);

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
}
