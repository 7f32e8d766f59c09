using Corvane.Story;

namespace Corvane.Town;

// Chooses the dog's animations by its mood. The main part contains its tooltips.
// - Without a house, the dog is sad, and sometimes shows a tooltip with its dream.
// - While a reward is ready, the dog is always happy.
// - Otherwise, the dog is happy for some seconds between two long animations.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>The durations of long and short animations.</summary>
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

    bool CanShowDream =>
        !Dog.BuiltAnyDoghouse && _tooltip.Alive() is not { DreamStateActive: true } && _showDreamCount < FarmDogData.Instance.dreamLimitPerSession;

    void OnVisibilityChanged(bool isVisible)
    {
        if (isVisible == _isVisible)
            return;
        _isVisible = isVisible;
        if (!isVisible)
            _heartsTooltip.Alive()?.Close();
        UpdateView(showIdle: !isVisible);
    }

    /// <summary>Plays an animation that suits the dog's mood.</summary>
    /// <param name="showIdle">Whether a long animation is due. Otherwise, the dog can also be happy for some seconds, or show its dream.</param>
    /// <param name="keepStateIfHappy">Whether a happy dog stays happy.</param>
    void UpdateView(bool showIdle, bool keepStateIfHappy = false)
    {
        if (TutorialSystem.active)
            return;
        bool isHappy = Farm is { CanClaimDailyReward: true } || keepStateIfHappy && _currentAnimationState == AnimationState.Happy;
        if (!isHappy && !Dog.BuiltAnyDoghouse)
        {
            if (_isVisible && !showIdle && CanShowDream)
                ShowDream();
            PlayAnimation(AnimationState.Sad, isIdle: true);
        }
        else if (_isVisible && isHappy)
            PlayAnimation(AnimationState.Happy, isIdle: true);
        else if (_isVisible && !showIdle && _animationTimer == null)
            PlayAnimation(AnimationState.Happy, isIdle: false);
        else
            PlayAnimation(AnimationState.Default, isIdle: true);
    }

    void ShowDream()
    {
        ShowEntityTooltip(showDream: true);
        _showDreamCount++;
    }

    /// <summary>Plays a random animation for a mood: a long one, or one that is replaced after a few seconds.</summary>
    void PlayAnimation(AnimationState mood, bool isIdle)
    {
        _currentAnimationState = mood;
        // Outside the camera's view, no new timer starts. One that is already running still chooses another animation, which then stays.
        if (_isVisible)
            Timer.SetTimeout(
                ref _animationTimer,
                // A long animation must follow a happy one, or the dog would always be happy.
                () => OnAnimationTimerFinished(showIdle: mood == AnimationState.Happy),
                Timestamp.Now + (isIdle ? AnimationPeriod : PlayedOnceAnimationDuration));
        var suitable = Array.FindAll(Animations, animation => animation.state == mood);
        PlayAnimatorAnim(suitable[Random.Shared.Next(suitable.Length)].name);
    }

    void OnAnimationTimerFinished(bool showIdle)
    {
        _animationTimer = null;
        UpdateView(showIdle);
    }
}
