using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Town;

// The dog's animations. The dog chooses another one when the last one has lasted long enough, and when it enters or leaves the camera's view.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>How long an animation usually lasts, and how long the dog is happy if it has no special reason.</summary>
    static readonly Duration AnimationPeriod = Duration.Seconds(90), PlayedOnceAnimationDuration = Duration.Seconds(4);

    static readonly PlacedAnimation[] Animations =
    [
        new("Sitting_Sad", AnimationState.Sad), new("Stand_Sad_Idle", AnimationState.Sad), new("Happy_Idle", AnimationState.Happy),
        new("idle", AnimationState.Default), new("Sleeping", AnimationState.Default),
    ];

    /// <summary>The mood that the current animation shows.</summary>
    AnimationState _currentAnimationState;

    /// <summary>The timer that ends the current animation. It is only started while the dog is visible.</summary>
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
        // The hearts are beside the dog's tooltip, which they would otherwise cover.
        _heartsTooltip = _heartsTooltip.Alive() ?? ui.AddUI(new HeartsTooltip(new(122, -96)), TooltipHeight);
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

    /// <summary>Chooses the next animation. Does nothing during tutorials.</summary>
    /// <param name="showIdle">Whether the dog does nothing special now: it neither dreams of a house nor is happy for some seconds.</param>
    /// <param name="keepStateIfHappy">Whether a happy dog stays happy, if it has a house.</param>
    void UpdateView(bool showIdle, bool keepStateIfHappy = false)
    {
        if (TutorialSystem.active)
            return;
        bool hasReward = Farm is { CanClaimDailyReward: true };
        bool isHappy = hasReward || keepStateIfHappy && _currentAnimationState == AnimationState.Happy;
        bool isSpecialAllowed = _isVisible && !showIdle;
        bool isLastAnimationOver = _animationTimer is not { IsCompleted: false };

        if (!hasReward && !Dog.BuiltAnyDoghouse)
        {
            if (isSpecialAllowed)
                TryShowDream();
            PlayAnimation(AnimationState.Sad);
        }
        else if (isHappy && _isVisible)
            PlayAnimation(AnimationState.Happy);
        // Not whenever the camera passes the dog, but only if it was away for a while, or between two calm animations.
        else if (isSpecialAllowed && isLastAnimationOver)
            PlayAnimation(AnimationState.Happy, PlayedOnceAnimationDuration);
        else
            PlayAnimation(AnimationState.Default);
    }

    void PlayAnimation(AnimationState mood) => PlayAnimation(mood, AnimationPeriod);

    /// <summary>Plays a random animation for a mood.</summary>
    void PlayAnimation(AnimationState mood, Duration duration)
    {
        _currentAnimationState = mood;
        // Outside the view, the dog needs no new timer, because it chooses another animation when it comes into view.
        if (_isVisible)
            Timer.SetTimeout(ref _animationTimer, () => OnAnimationTimerFinished(showIdle: mood == AnimationState.Happy), Timestamp.Now + duration);
        var suitable = Array.FindAll(Animations, animation => animation.state == mood);
        PlayAnimatorAnim(suitable[Random.Shared.Next(suitable.Length)].name);
    }

    /// <param name="showIdle">True after a happy animation. The dog then calms down, because it would otherwise be happy again.</param>
    void OnAnimationTimerFinished(bool showIdle) => UpdateView(showIdle);
}
