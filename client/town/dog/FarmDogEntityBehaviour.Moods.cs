using Corvane.Story;

namespace Corvane.Town;

// Chooses the dog's animations by its mood. The main part contains its tooltips.
// - Without a house, the dog is sad, and sometimes shows a tooltip with its dream.
// - While a reward is ready, the dog is always happy.
// - Otherwise, the dog rests or sleeps, and is happy for some seconds in between.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>The time until the dog chooses another animation, usually and after a short one.</summary>
    static readonly Duration AnimationPeriod = Duration.Seconds(90), PlayedOnceAnimationDuration = Duration.Seconds(4);

    static readonly PlacedAnimation[] Animations =
    [
        new("Sitting_Sad", AnimationState.Sad), new("Stand_Sad_Idle", AnimationState.Sad), new("Happy_Idle", AnimationState.Happy),
        new("idle", AnimationState.Default), new("Sleeping", AnimationState.Default),
    ];

    AnimationState _currentAnimationState;

    /// <summary>The timer that chooses the next animation, or null when the last one has ended.</summary>
    Timer? _animationTimer;

    /// <summary>How often the dog has shown its dream since it was spawned.</summary>
    int _showDreamCount;

    /// <summary>Whether the dog is inside the camera's view.</summary>
    bool _isVisible = true;

    public enum AnimationState
    {
        Default = 0,
        Happy = 1,
        Sad = 2,
    }

    readonly record struct PlacedAnimation(string name, AnimationState state);

    bool CanShowDream => DogEntityTooltip is not { DreamStateActive: true } && _showDreamCount < FarmDogData.Instance.dreamLimitPerSession;

    void OnVisibilityChanged(bool isVisible)
    {
        if (isVisible == _isVisible)
            return;
        _isVisible = isVisible;
        if (!isVisible)
            _heartsTooltip.Alive()?.Close();
        // Outside the view, the dog is calm. This only matters if a tutorial is running when the player sees it again.
        UpdateView(showIdle: !isVisible);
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
        if (mayAct && mood == AnimationState.Sad && CanShowDream)
        {
            ShowEntityTooltip(showDream: true);
            _showDreamCount++;
        }
        // Between two calm animations, or when the player returns after a while, the dog is happy for some seconds.
        bool isShort = mayAct && mood == AnimationState.Default && _animationTimer == null;
        PlayAnimation(isShort ? AnimationState.Happy : mood, isShort);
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

    /// <summary>Plays a random animation for a mood. After its time, <see cref="UpdateView"/> chooses another one.</summary>
    void PlayAnimation(AnimationState mood, bool isShort = false)
    {
        _currentAnimationState = mood;
        // Outside the view, the dog needs no new timer, because it chooses another animation when it comes into view.
        if (_isVisible)
            Timer.SetTimeout(
                ref _animationTimer,
                // After being happy, the dog returns to its usual mood. Otherwise, it would be happy again.
                () => OnAnimationTimerFinished(showIdle: mood == AnimationState.Happy),
                Timestamp.Now + (isShort ? PlayedOnceAnimationDuration : AnimationPeriod));
        var suitable = Array.FindAll(Animations, animation => animation.state == mood);
        PlayAnimatorAnim(suitable[Random.Shared.Next(suitable.Length)].name);
    }

    void OnAnimationTimerFinished(bool showIdle)
    {
        _animationTimer = null;
        UpdateView(showIdle);
    }
}
