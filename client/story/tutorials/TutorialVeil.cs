using Corvane.World;

namespace Corvane.Story;

/// <summary>Darkens everything on the screen except for the targets of the current step.</summary>
/// <remarks>After a step, everything stays as it is for <see cref="Patience"/>, so that nothing flickers if the next step starts soon.</remarks>
sealed class TutorialVeil : UIComponent, ILateUpdate
{
    /// <summary>How dark the veil is if the player has to do something, and if the player only has to read a text.</summary>
    const float Dark = 1, Light = .5f;

    const float FadeTime = .25f;

    /// <summary>How long the veil stays unchanged after a step, in seconds, in case the next step starts soon. Camera movements don't count.</summary>
    const float Patience = .3f;

    readonly Spotlight _spotlight = new() { Color = Palette.Dim.Fade(.62f) };
    readonly VeilHoles _holes;

    /// <summary>The objects that the current step highlights, or the last one during <see cref="Patience"/>.</summary>
    readonly List<SceneObject> _targets = [];

    /// <summary>The strength to which the spotlight is fading, from 0 to 1.</summary>
    float _wanted;
    Tween? _fading;

    /// <summary>Whether the step that added the targets has ended. They stay highlighted until <see cref="_patience"/> is over.</summary>
    bool _hasStepEnded;

    /// <summary>The rest of <see cref="Patience"/>, in seconds.</summary>
    float _patience;

    public TutorialVeil()
    {
        _holes = new(_spotlight, _targets);
        this.In(Anchor.Fill);
        Children = [_spotlight];
    }

    public CounterVisibility Counters { get; } = new();

    public IReadOnlyList<SceneObject> Targets => _hasStepEnded ? [] : _targets;

    /// <summary>Whether the player can use everything, so that nothing is darkened.</summary>
    public bool IsOpen { get; set; } = true;

    /// <summary>Whether the player can move the camera, so that nothing is darkened. Reset at the end of the step.</summary>
    public bool IsClear { get; set; }

    /// <summary>Whether the step shows a text of the type <see cref="TutorialTextType.Default"/>, which darkens the screen even without targets.</summary>
    public bool IsSpoken { get; set; }

    public void Add(SceneObject target)
    {
        DropOldTargets();
        if (!_targets.Contains(target))
            _targets.Add(target);
    }

    /// <summary>Called at the end of a step. Its targets stay highlighted for a moment, in case the next step starts soon.</summary>
    public void Clear()
    {
        _hasStepEnded = true;
        _patience = Patience;
        IsClear = false;
        IsSpoken = false;
    }

    public void LateUpdate()
    {
        bool isCameraMoving = WorldController.Instance?.CameraController.IsMoving == true;
        if (IsOpen || !isCameraMoving)
            _patience -= App.Clock.RealDelta;
        bool isBetweenSteps = _hasStepEnded && _patience > 0 && TutorialSystem.currentStep == null;
        if (!isBetweenSteps)
        {
            DropOldTargets();
            FadeTo(ChooseStrength());
        }
        Counters.Update(_targets, isFree: IsOpen && !isBetweenSteps);
        // Between two steps, the highlighted areas only move with the camera. When no targets are left, the areas stay until the veil has faded out.
        bool isFadingOut = _targets.Count == 0 && _spotlight.Strength > 0 && _wanted == 0;
        bool keepsHoles = isBetweenSteps ? !isCameraMoving : isFadingOut;
        if (!keepsHoles)
            _holes.Update();
    }

    float ChooseStrength()
    {
        if (IsOpen || IsClear)
            return 0;
        bool mustUseTarget = _targets.Count > 0 && !IsWatched;
        return mustUseTarget ? Dark : IsSpoken ? Light : 0;
    }

    /// <summary>Removes the targets of the previous step. Does nothing if the step that added them hasn't ended.</summary>
    void DropOldTargets()
    {
        if (!_hasStepEnded)
            return;
        _hasStepEnded = false;
        _targets.Clear();
    }

    /// <summary>Whether the player only has to look at something: any click ends the step, and there is no arrow.</summary>
    static bool IsWatched => TutorialBehaviour.Instance is { WaitsForAnyTap: true, Arrows.Count: 0 };

    void FadeTo(float strength)
    {
        if (strength == _wanted)
            return;
        _wanted = strength;
        _fading?.Kill();
        _fading = this.Animate(_spotlight.Strength, strength, FadeTime, now => _spotlight.Strength = now, Ease.OutQuad).InRealTime();
    }
}
