using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Town;

// The dog's moods, which its animations show:
// - While the player can collect a reward, the dog is happy.
// - Otherwise, a dog without a house is sad, and sometimes dreams of one.
// - A dog with a house is calm, and happy for some seconds now and then.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>How long an animation lasts before the dog chooses another one.</summary>
    static readonly Duration AnimationPeriod = Duration.Seconds(90);

    /// <summary>How long a calm dog is happy before it calms down again.</summary>
    static readonly Duration PlayedOnceAnimationDuration = Duration.Seconds(4);

    static readonly PlacedAnimation[] Animations =
    [
        new("Sitting_Sad", AnimationState.Sad), new("Stand_Sad_Idle", AnimationState.Sad), new("Happy_Idle", AnimationState.Happy),
        new("idle", AnimationState.Default), new("Sleeping", AnimationState.Default),
    ];

    /// <summary>The mood that the current animation shows.</summary>
    AnimationState _currentAnimationState;

    /// <summary>The timer that ends the current animation. It continues while the dog is outside the view, but isn't started there.</summary>
    Timer? _animationTimer;

    HeartsTooltip? _heartsTooltip;

    /// <summary>Whether the dog is inside the camera's view.</summary>
    bool _isVisible = true;

    public enum AnimationState
    {
        /// <summary>The dog is calm.</summary>
        Default = 0,
        Happy = 1,
        Sad = 2,
    }

    /// <summary>An animation that the dog plays in its place, without walking, and the mood that it shows.</summary>
    readonly record struct PlacedAnimation(string name, AnimationState state);

    bool IsAnimationOver => _animationTimer is not { IsCompleted: false };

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

    /// <summary>Chooses another animation. During tutorials, the current one continues.</summary>
    /// <param name="showIdle">Whether the dog stays quiet. Otherwise, a sad dog can start to dream, and a calm one is happy for some seconds.</param>
    /// <param name="keepStateIfHappy">Whether a dog with a house stays happy if it is happy now. True when a scenario has ended.</param>
    void UpdateView(bool showIdle, bool keepStateIfHappy = false)
    {
        if (TutorialSystem.active)
        {
            // The dog tries again later, when the tutorial may have ended.
            if (_isVisible && IsAnimationOver)
                StartAnimationTimer(AnimationPeriod);
            return;
        }
        var mood = GetMood(keepStateIfHappy);
        if (showIdle || !_isVisible)
            PlayAnimation(mood);
        else
            PlayLively(mood);
    }

    /// <summary>Plays an animation for a mood. A sad dog can also start to dream, and a calm one is first happy for some seconds.</summary>
    void PlayLively(AnimationState mood)
    {
        if (mood == AnimationState.Sad)
            TryShowDream();
        // If the animation isn't over, the dog was outside the view only briefly, and stays calm.
        if (mood == AnimationState.Default && IsAnimationOver)
            PlayAnimation(AnimationState.Happy, PlayedOnceAnimationDuration);
        else
            PlayAnimation(mood);
    }

    AnimationState GetMood(bool keepStateIfHappy)
    {
        bool staysHappy = keepStateIfHappy && Dog.BuiltAnyDoghouse && _currentAnimationState == AnimationState.Happy;
        // Outside the view, the dog is calm instead. It becomes happy when it comes into view, but not during a tutorial.
        if (staysHappy || Farm is { CanClaimDailyReward: true })
            return _isVisible ? AnimationState.Happy : AnimationState.Default;
        return Dog.BuiltAnyDoghouse ? AnimationState.Default : AnimationState.Sad;
    }

    /// <summary>Plays a random animation for a mood, by default for the <see cref="AnimationPeriod"/>.</summary>
    void PlayAnimation(AnimationState mood, Duration? duration = null)
    {
        _currentAnimationState = mood;
        // Outside the view, no timer is needed, because the dog chooses another animation when it comes into view.
        if (_isVisible)
            StartAnimationTimer(duration ?? AnimationPeriod);
        var suitable = Array.FindAll(Animations, animation => animation.state == mood);
        PlayAnimatorAnim(suitable[Random.Shared.Next(suitable.Length)].name);
    }

    /// <summary>Lets the dog choose another animation after some time. A happy dog then first calms down.</summary>
    void StartAnimationTimer(Duration duration)
    {
        bool calmsDown = _currentAnimationState == AnimationState.Happy;
        Timer.SetTimeout(ref _animationTimer, () => OnAnimationTimerFinished(showIdle: calmsDown), Timestamp.Now + duration);
    }

    void OnAnimationTimerFinished(bool showIdle) => UpdateView(showIdle);
}
