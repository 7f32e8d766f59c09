using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Town;

// Chooses the dog's animations by its mood: when the last one has ended, and when the dog enters or leaves the camera's view.
// - Without a house, the dog is sad, and sometimes shows a tooltip with its dream.
// - While a reward is ready, the dog is always happy.
// - Otherwise, the dog rests or sleeps, and is happy for some seconds in between.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>The time until the dog chooses another animation, usually and after a short one.</summary>
    static readonly Duration AnimationPeriod = Duration.Seconds(90), PlayedOnceAnimationDuration = Duration.Seconds(4);

    /// <summary>The offset of the hearts that appear when the player clicks the dog, in UI units. Without it, they would cover the dog's tooltip.</summary>
    static readonly Vector2 HeartsAside = new(122, -96);

    static readonly PlacedAnimation[] Animations =
    [
        new("Sitting_Sad", AnimationState.Sad), new("Stand_Sad_Idle", AnimationState.Sad), new("Happy_Idle", AnimationState.Happy),
        new("idle", AnimationState.Default), new("Sleeping", AnimationState.Default),
    ];

    /// <summary>The mood that the current animation shows.</summary>
    AnimationState _currentAnimationState;

    /// <summary>The timer that chooses the next animation. It is only started while the dog is visible.</summary>
    Timer? _animationTimer;

    HeartsTooltip? _heartsTooltip;

    /// <summary>Whether the dog is inside the camera's view.</summary>
    bool _isVisible = true;

    public enum AnimationState
    {
        Default = 0,
        Happy = 1,
        Sad = 2,
    }

    /// <summary>An animation that the dog plays in its place, without walking, and the mood that it shows.</summary>
    readonly record struct PlacedAnimation(string name, AnimationState state);

    void StartAnimations()
    {
        Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Changed = OnVisibilityChanged });
        OwnWhileSpawned(() => _animationTimer?.Stop());
        UpdateView(showIdle: true);
    }

    /// <summary>Makes the dog happy about a click, with hearts above it.</summary>
    void ShowAffection()
    {
        PlayAnimation(AnimationState.Happy);
        _heartsTooltip = _heartsTooltip.Alive() ?? ui.AddUI(new HeartsTooltip(HeartsAside), TooltipHeight);
        _heartsTooltip.Show(this).Forget();
    }

    void OnVisibilityChanged(bool isVisible)
    {
        if (isVisible == _isVisible)
            return;
        _isVisible = isVisible;
        if (!isVisible)
            _heartsTooltip.Alive()?.Close();
        UpdateView(showIdle: false);
    }

    /// <summary>Plays an animation that suits the dog's mood. Does nothing during tutorials.</summary>
    /// <param name="showIdle">Whether the dog only shows its usual mood. Otherwise, it may also show its dream, or be happy for some seconds.</param>
    /// <param name="keepStateIfHappy">Whether a happy dog stays happy, if it has a house.</param>
    void UpdateView(bool showIdle, bool keepStateIfHappy = false)
    {
        if (TutorialSystem.active)
            return;
        var mood = GetMood(keepStateIfHappy);
        bool mayAct = _isVisible && !showIdle;
        bool hasAnimationEnded = _animationTimer is not { IsCompleted: false };
        if (mayAct && mood == AnimationState.Sad)
            TryShowDream();
        // Between two calm animations, or when the player returns after a while, the dog is happy for some seconds.
        if (mayAct && mood == AnimationState.Default && hasAnimationEnded)
            PlayAnimation(AnimationState.Happy, PlayedOnceAnimationDuration);
        else
            PlayAnimation(mood);
    }

    /// <summary>Returns the dog's usual mood at this time.</summary>
    AnimationState GetMood(bool keepStateIfHappy)
    {
        bool hasReward = Farm is { CanClaimDailyReward: true };
        if (!hasReward && !Dog.BuiltAnyDoghouse)
            return AnimationState.Sad;
        bool isHappy = hasReward || keepStateIfHappy && _currentAnimationState == AnimationState.Happy;
        // The dog becomes happy only when the player can see it.
        return isHappy && _isVisible ? AnimationState.Happy : AnimationState.Default;
    }

    void PlayAnimation(AnimationState mood) => PlayAnimation(mood, AnimationPeriod);

    /// <summary>Plays a random animation for a mood. After this duration, the dog chooses another one.</summary>
    void PlayAnimation(AnimationState mood, Duration duration)
    {
        _currentAnimationState = mood;
        // Outside the view, the dog needs no new timer, because it chooses another animation when it comes into view.
        if (_isVisible)
            Timer.SetTimeout(ref _animationTimer, () => OnAnimationTimerFinished(mood == AnimationState.Happy), Timestamp.Now + duration);
        var suitable = Array.FindAll(Animations, animation => animation.state == mood);
        PlayAnimatorAnim(suitable[Random.Shared.Next(suitable.Length)].name);
    }

    /// <param name="showIdle">True after a happy animation, so that the dog first returns to its usual mood. Otherwise, it would be happy again.</param>
    void OnAnimationTimerFinished(bool showIdle) => UpdateView(showIdle);
}
