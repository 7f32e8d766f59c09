using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Town;

// The dog's animations. The dog chooses another one when the last one has lasted long enough, and when it enters or leaves the camera's view:
// - While the player can collect a reward, the dog is happy.
// - Without a house, it is sad, and sometimes dreams of one.
// - Otherwise it is calm, and happy for some seconds between two calm animations.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>How long an animation usually lasts.</summary>
    static readonly Duration AnimationPeriod = Duration.Seconds(90);

    /// <summary>How long the dog is happy between two calm animations.</summary>
    static readonly Duration PlayedOnceAnimationDuration = Duration.Seconds(4);

    static readonly PlacedAnimation[] Animations =
    [
        new("Sitting_Sad", AnimationState.Sad), new("Stand_Sad_Idle", AnimationState.Sad), new("Happy_Idle", AnimationState.Happy),
        new("idle", AnimationState.Default), new("Sleeping", AnimationState.Default),
    ];

    /// <summary>The mood that the current animation shows.</summary>
    AnimationState _currentAnimationState;

    /// <summary>The timer that ends the current animation. It is only started while the dog is visible, but continues when the dog leaves the view.</summary>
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
    /// <param name="showIdle">True shows the dog's usual mood. False allows a variation of it, if the dog is visible.</param>
    /// <param name="keepStateIfHappy">Whether a dog with a house stays happy if it is happy now.</param>
    void UpdateView(bool showIdle, bool keepStateIfHappy = false)
    {
        // If the timer ends during a tutorial, it isn't restarted here, but with the next animation, for example when the dog comes into view.
        if (TutorialSystem.active)
            return;
        var usualMood = GetUsualMood(staysHappy: keepStateIfHappy && _currentAnimationState == AnimationState.Happy);
        if (showIdle || !_isVisible)
            PlayAnimation(usualMood);
        else
            PlayVariation(usualMood);
    }

    AnimationState GetUsualMood(bool staysHappy)
    {
        bool hasReward = Farm is { CanClaimDailyReward: true };
        if (!hasReward && !Dog.BuiltAnyDoghouse)
            return AnimationState.Sad;
        // Outside the view, even a happy dog calms down.
        if (!_isVisible)
            return AnimationState.Default;
        return hasReward || staysHappy ? AnimationState.Happy : AnimationState.Default;
    }

    /// <summary>Lets a sad dog dream of a house, and a calm dog be happy for some seconds. A happy dog stays happy.</summary>
    void PlayVariation(AnimationState usualMood)
    {
        if (usualMood == AnimationState.Sad)
            TryShowDream();
        // If the dog was outside the view only briefly, the timer is still running, and a calm dog stays calm.
        bool isLastAnimationOver = _animationTimer is not { IsCompleted: false };
        if (usualMood == AnimationState.Default && isLastAnimationOver)
            PlayAnimation(AnimationState.Happy, PlayedOnceAnimationDuration);
        else
            PlayAnimation(usualMood);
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

    /// <param name="showIdle">True after a happy animation, because the dog would otherwise be happy again without a reason.</param>
    void OnAnimationTimerFinished(bool showIdle) => UpdateView(showIdle);
}
