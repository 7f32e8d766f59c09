using Corvane.World;

namespace Corvane.Story;

/// <summary>Darkens everything on the screen except for the targets of the current step.</summary>
/// <remarks>After a step, everything stays as it is during a short pause, so that nothing flickers if the next step starts soon.</remarks>
sealed class TutorialVeil : UIComponent, ILateUpdate
{
    /// <summary>How dark the veil is if the player has to do something, and if the player only has to read a text.</summary>
    const float Dark = 1, Light = .5f;

    const float FadeTime = .25f;

    /// <summary>The length of the pause after a step, in seconds.</summary>
    const float PauseLength = .3f;

    readonly Spotlight _spotlight = new() { Color = Palette.Dim.Fade(.62f) };
    readonly VeilHoles _holes;

    /// <summary>The objects that the current step highlights. During the pause after a step, those of that step.</summary>
    readonly List<SceneObject> _targets = [];

    /// <summary>The rest of the pause, in seconds, as long as the targets are those of a step that has ended. Otherwise null.</summary>
    float? _pauseLeft;

    /// <summary>The strength to which the spotlight is fading, from 0 to 1.</summary>
    float _wanted;
    Tween? _fading;

    public TutorialVeil()
    {
        _holes = new(_spotlight, _targets);
        this.In(Anchor.Fill);
        Children = [_spotlight];
    }

    public CounterVisibility Counters { get; } = new();

    /// <summary>The objects that the current step highlights. Empty after its end.</summary>
    public IReadOnlyList<SceneObject> Targets => _pauseLeft == null ? _targets : [];

    /// <summary>Whether the player can use everything, so that nothing is darkened.</summary>
    public bool IsUnlocked { get; set; } = true;

    /// <summary>Whether the step lets the player move the camera, so that nothing is darkened.</summary>
    public bool AllowsCamera { get; set; }

    /// <summary>Whether the step shows a text that darkens the screen even without targets.</summary>
    public bool HasText { get; set; }

    /// <summary>Highlights an object until the end of the current step.</summary>
    public void Add(SceneObject target)
    {
        DropOldTargets();
        if (!_targets.Contains(target))
            _targets.Add(target);
    }

    /// <summary>Begins the pause after a step.</summary>
    public void EndStep()
    {
        _pauseLeft = PauseLength;
        AllowsCamera = false;
        HasText = false;
    }

    public void LateUpdate()
    {
        bool isCameraMoving = WorldController.Instance?.CameraController.IsMoving == true;
        // While the camera moves to the targets of the next step, the pause doesn't end. After the last step, there is nothing to wait for.
        if (IsUnlocked || !isCameraMoving)
            _pauseLeft -= App.Clock.RealDelta;
        bool isPausing = _pauseLeft > 0 && TutorialSystem.currentStep == null;
        if (!isPausing)
        {
            DropOldTargets();
            FadeTo(ChooseStrength());
        }
        Counters.Update(_targets, isFree: IsUnlocked && !isPausing);
        // During the pause, the holes only follow the camera. When no targets are left, the holes stay until the veil has faded out.
        bool isFadingOut = _targets.Count == 0 && _spotlight.Strength > 0 && _wanted == 0;
        bool mustUpdateHoles = isPausing ? isCameraMoving : !isFadingOut;
        if (mustUpdateHoles)
            _holes.Update();
    }

    /// <summary>Removes the targets of a step that has ended. Does nothing if they are those of the current step.</summary>
    void DropOldTargets()
    {
        if (_pauseLeft == null)
            return;
        _pauseLeft = null;
        _targets.Clear();
    }

    float ChooseStrength()
    {
        if (IsUnlocked || AllowsCamera)
            return 0;
        // If any click ends the step and there is no arrow, the player only has to look at the targets.
        bool mustUseTarget = _targets.Count > 0 && TutorialBehaviour.Instance is not { WaitsForAnyTap: true, Arrows.Count: 0 };
        if (mustUseTarget)
            return Dark;
        return HasText ? Light : 0;
    }

    void FadeTo(float strength)
    {
        if (strength == _wanted)
            return;
        _wanted = strength;
        _fading?.Kill();
        _fading = this.Animate(_spotlight.Strength, strength, FadeTime, now => _spotlight.Strength = now, Ease.OutQuad).InRealTime();
    }
}
