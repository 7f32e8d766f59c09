using Corvane.Events;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The dog beside its house. It begs while it has something for the player, and dreams while it has no house.</summary>
public sealed class FarmDogEntityBehaviour : CharacterBehaviour
{
    /// <summary>Over its head.</summary>
    const float TooltipHeight = .75f;

    /// <summary>Where one looks to see the dog and all that hangs over it.</summary>
    static readonly Vector2 OverIt = new(-1, -1);

    /// <summary>From what it says, in pixels.</summary>
    static readonly Vector2 HeartsAside = new(122, -96);

    static readonly Duration AnimationPeriod = Duration.Seconds(90), PlayedOnceAnimationDuration = Duration.Seconds(4);

    static readonly PlacedAnimation[] Animations =
    [
        new("Sitting_Sad", AnimationState.Sad), new("Stand_Sad_Idle", AnimationState.Sad), new("Happy_Idle", AnimationState.Happy),
        new("idle", AnimationState.Default), new("Sleeping", AnimationState.Default),
    ];

    readonly SoundEmitterSequiential _soundEmitter = new() { sounds = [Bark("dog"), Bark("dogYap"), Bark("dogWoof")] };
    AnimationState _currentAnimationState;
    Timer? _animationTimer;
    FarmDogEntityTooltip? _tooltip;
    HeartsTooltip? _heartsTooltip;
    Action? _stopFollowingPromos;
    int _showDreamCount;
    bool _showDogEntityTooltip = true, _isVisible = true;

    public FarmDogEntityBehaviour() => Object.AddChild(_soundEmitter);

    public enum AnimationState
    {
        Default = 0,
        Happy = 1,
        Sad = 2,
    }

    readonly record struct PlacedAnimation(string name, AnimationState state);

    /// <summary>What hangs over it, once there was something to tell.</summary>
    public FarmDogEntityTooltip? DogEntityTooltip => _tooltip.Alive();

    public bool CanShowDogEntityTooltip => _tooltip.Alive() is not { Shown: true };

    /// <summary>Who taps the dog doesn't mean the house behind it.</summary>
    public override int tapPriority => (Farm?.DoghouseEntity?.tapPriority ?? 0) + 1;

    bool CanShowDream => !Dog.BuiltAnyDoghouse && _tooltip.Alive() is not { DreamStateActive: true } && _showDreamCount < FarmDogData.Instance.dreamLimitPerSession;

    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    public void SetPosition(Vector3 place) => Object.WorldPosition = place;

    /// <param name="showDream">What it wishes for. Otherwise its gift or, while it has none, its name and when it will.</param>
    public void ShowEntityTooltip(bool showDream)
    {
        if (_tooltip.Alive() is not { } tooltip)
        {
            _tooltip = tooltip = ui.AddUI(new FarmDogEntityTooltip(), TooltipHeight);
            tooltip.OnClosed += UpdateDoghouse;
        }
        if (!showDream && Farm is { CanClaimDailyReward: false })
            WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: OverIt);
        tooltip.Show(this, showDream).Forget();
        UpdateDoghouse();
    }

    public void OnClaimedReward()
    {
        _tooltip.Alive()?.Close();
        PlayAnimation(AnimationState.Happy, isIdle: true);
    }

    public override void OnTapStarted()
    {
        _showDogEntityTooltip = CanShowDogEntityTooltip;
        base.OnTapStarted();
    }

    protected override async Task OnSpawn()
    {
        await base.OnSpawn();
        if (!Dog.BuiltAnyDoghouse)
            OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
        if (!Dog.BuiltAnyDoghouse || GetPremiumDoghousePromo() != null)
            OwnWhileSpawned(_stopFollowingPromos = Promotions.Follow(OnPromoUpdated));
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(changed => OnScenarioChanged(changed.scenario)));
        // Nobody dreams for himself alone.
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
        if (_tooltip.Alive() is { DreamStateActive: true } dream && GetPremiumDoghousePromo() is { } offer)
        {
            dream.Close();
            offer.ShowScreen().Forget();
            return;
        }
        _soundEmitter.PlayRandomSound();
        if (Farm is { } farm && !await farm.TryClaimDailyReward(_showDogEntityTooltip))
        {
            PlayAnimation(AnimationState.Happy, isIdle: true);
            (_heartsTooltip = _heartsTooltip.Alive() ?? ui.AddUI(new HeartsTooltip(HeartsAside), TooltipHeight)).Show(this).Forget();
        }
    }

    /// <summary>Its sign would stand in the same place. In a scene nobody wants to see it.</summary>
    void UpdateDoghouse()
    {
        if (!Scenario.IsBetweenBars)
            Farm?.DoghouseEntity?.UpdateTooltips();
    }

    void OnFarmDogChanged()
    {
        if (Dog.BuiltAnyDoghouse && _currentAnimationState == AnimationState.Sad)
            PlayAnimation(AnimationState.Happy, isIdle: true);
    }

    /// <summary>There is no better house to be had any more: it has one, or the offer is over.</summary>
    void OnPromoUpdated()
    {
        if (!Dog.BuiltAnyDoghouse || GetPremiumDoghousePromo() != null)
            return;
        _stopFollowingPromos?.Invoke();
        // A present stays until it is taken.
        if (Farm is { CanClaimDailyReward: false })
            _tooltip.Alive()?.Close();
        if (Dog.BuiltPremiumDoghouse)
            PlayAnimation(AnimationState.Happy, isIdle: true);
    }

    static SoundData Bark(string sound) => new() { asset = { guid = sound }, minPitch = .96f, maxPitch = 1.04f };

    /// <returns>The offer that sells a better house, while there is one.</returns>
    static CitySlotSkinPromoBehaviour? GetPremiumDoghousePromo() => PromoSystem.GetActivePromos(PromoLocationType.Home)
        .OfType<CitySlotSkinPromoBehaviour>()
        .FirstOrDefault(offer => offer.IsVisible && CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)?.SlotSkins.Contains(offer.Skin) == true);

    /// <summary>In scenes the dog plays itself. When the game restarts in the middle of one, the profile goes before the dog does.</summary>
    void OnScenarioChanged(Scenario scenario)
    {
        if (Profile.current == null || !scenario.HasCharacter(FarmDogData.Instance.dogEntityData))
            return;
        if (scenario.IsActive)
        {
            _tooltip.Alive()?.Close();
            return;
        }
        UpdateView(showIdle: true, keepStateIfHappy: Dog.BuiltAnyDoghouse);
        if (Farm is { CanClaimDailyReward: true })
            ShowEntityTooltip(showDream: false);
        else
            UpdateDoghouse();
    }

    void OnVisibilityChanged(bool isVisible)
    {
        if (isVisible == _isVisible)
            return;
        _isVisible = isVisible;
        if (!isVisible)
            _heartsTooltip.Alive()?.Close();
        UpdateView(showIdle: !isVisible);
    }

    /// <param name="showIdle">It has just been merry, and calms down.</param>
    /// <param name="keepStateIfHappy">Unless something else made it so.</param>
    void UpdateView(bool showIdle, bool keepStateIfHappy = false)
    {
        if (TutorialSystem.active)
            return;
        bool canClaim = Farm is { CanClaimDailyReward: true }, isHappy = canClaim || keepStateIfHappy && _currentAnimationState == AnimationState.Happy;
        bool isSad = !isHappy && !Dog.BuiltAnyDoghouse;
        if (_isVisible && (isHappy || !showIdle && !isSad && _animationTimer == null))
        {
            PlayAnimation(AnimationState.Happy, isIdle: canClaim || showIdle);
            return;
        }
        if (_isVisible && isSad && !showIdle && CanShowDream)
        {
            ShowEntityTooltip(showDream: true);
            _showDreamCount++;
        }
        PlayAnimation(isSad ? AnimationState.Sad : AnimationState.Default, isIdle: true);
    }

    /// <param name="mood">One of its movements is chosen.</param>
    /// <param name="isIdle">It goes on for long.</param>
    void PlayAnimation(AnimationState mood, bool isIdle)
    {
        _currentAnimationState = mood;
        // Where nobody looks, it goes on with what it does.
        if (_isVisible)
            Timer.SetTimeout(ref _animationTimer, () => OnAnimationTimerFinished(showIdle: mood == AnimationState.Happy), Timestamp.Now + (isIdle ? AnimationPeriod : PlayedOnceAnimationDuration));
        PlayAnimatorAnim(Random.Shared.GetItems(Array.FindAll(Animations, animation => animation.state == mood), 1)[0].name);
    }

    void OnAnimationTimerFinished(bool showIdle)
    {
        _animationTimer = null;
        UpdateView(showIdle);
    }
}
