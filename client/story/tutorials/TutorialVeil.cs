using Corvane.World;

namespace Corvane.Story;

/// <summary>Darkens everything on the screen except for the targets of the current step, and hides counters that the step doesn't need.</summary>
/// <remarks>After a step, everything stays as it is during a short pause, so that nothing flickers if the next step starts soon.</remarks>
sealed class TutorialVeil : UIComponent, ILateUpdate
{
    readonly TutorialBehaviour _overlay;
    readonly Spotlight _spotlight = new() { Color = Palette.Dim.Fade(.62f) };
    readonly VeilHoles _holes;
    readonly CounterVisibility _counters = new();

    /// <summary>The objects that the current step highlights. During the pause after a step, those of that step. The holes read this list, too.</summary>
    readonly List<SceneObject> _targets = [];

    /// <summary>Whether the targets are those of a step that has ended.</summary>
    bool _areTargetsOld;

    /// <summary>The rest of the pause, in seconds.</summary>
    float _pauseLeft;

    /// <summary>The strength to which the spotlight is fading, from 0 to 1.</summary>
    float _wanted;
    Tween? _fading;

    public TutorialVeil(TutorialBehaviour overlay)
    {
        _overlay = overlay;
        _holes = new(_spotlight, _targets);
        this.In(Anchor.Fill);
        Children = [_spotlight];
    }

    /// <summary>The objects that the current step highlights. Empty after its end.</summary>
    public IReadOnlyList<SceneObject> Targets => _areTargetsOld ? [] : _targets;

    /// <summary>Whether the step's text is at the top of the screen, where the counters are.</summary>
    public bool IsTextAbove { get; set; }

    /// <summary>Whether a step has just ended and no other one has started, so that everything stays as it is.</summary>
    bool IsPausing => _areTargetsOld && _pauseLeft > 0 && TutorialSystem.currentStep == null;

    /// <summary>Highlights an object until the end of the current step.</summary>
    public void Add(SceneObject target)
    {
        DropOldTargets();
        if (!_targets.Contains(target))
            _targets.Add(target);
    }

    public void EndStep()
    {
        _areTargetsOld = true;
        _pauseLeft = .3f;
    }

    public void LateUpdate()
    {
        bool isCameraMoving = WorldController.Instance?.CameraController.IsMoving == true;
        // While the camera moves to the targets of the next step, the pause doesn't end. After the last step, there is nothing to wait for.
        bool isMovingToNextStep = isCameraMoving && _overlay.IsLocked;
        if (!isMovingToNextStep)
            _pauseLeft -= App.Clock.RealDelta;
        if (IsPausing)
            KeepLastStep(isCameraMoving);
        else
            ShowStep();
    }

    /// <summary>Leaves the veil as it was in the last step. Only its holes follow the camera.</summary>
    void KeepLastStep(bool isCameraMoving)
    {
        _counters.Update(_targets, isFree: false, IsTextAbove);
        if (isCameraMoving)
            _holes.Update();
    }

    void ShowStep()
    {
        DropOldTargets();
        FadeTo(ChooseStrength());
        _counters.Update(_targets, isFree: !_overlay.IsLocked, IsTextAbove);
        // When no targets are left, the holes stay until the veil has faded out.
        bool isFadingOut = _targets.Count == 0 && _spotlight.Strength > 0 && _wanted == 0;
        if (!isFadingOut)
            _holes.Update();
    }

    /// <summary>Removes the targets of a step that has ended. Does nothing if they are those of the current step.</summary>
    void DropOldTargets()
    {
        if (_areTargetsOld)
            _targets.Clear();
        _areTargetsOld = false;
    }

    /// <summary>Returns how dark everything but the targets should be, from 0 to 1.</summary>
    float ChooseStrength()
    {
        bool canMoveCamera = TutorialSystem.currentStep is { dragLocked: false };
        if (!_overlay.IsLocked || canMoveCamera)
            return 0;
        // If any click ends the step and there is no arrow, the player only has to look at the targets.
        bool onlyLooks = _overlay is { WaitsForAnyTap: true, Arrows.Count: 0 };
        return _targets.Count > 0 && !onlyLooks ? 1 : _overlay.DarkensForText ? .5f : 0;
    }

    void FadeTo(float strength)
    {
        if (strength == _wanted)
            return;
        _wanted = strength;
        _fading?.Kill();
        _fading = this.Animate(_spotlight.Strength, strength, .25f, now => _spotlight.Strength = now, Ease.OutQuad).InRealTime();
    }
}
