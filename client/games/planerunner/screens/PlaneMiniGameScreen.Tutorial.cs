using Corvane.Games;

namespace Corvane.Gui.Games;

// What PlaneMiniGameTutorial needs. The phases of the race are in PlaneMiniGameScreen.Phases.cs.
public sealed partial class PlaneMiniGameScreen
{
    /// <summary>Invisible components in front of a cell and of the plane. Tutorials point at them.</summary>
    readonly Panel _cellMark = new() { Rect = { Size = new(150) } }, _planeMark = new() { Rect = { Size = new(230, 190) } };

    Phase _phaseAfterTutorial;

    /// <summary>The direction in which the player has steered last during a tutorial: 1 is up, -1 is down.</summary>
    /// <remarks>A tutorial sets it to 0 and then waits until it changes.</remarks>
    public int SwipeDir { get; set; }

    /// <summary>Whether the race is interrupted or over.</summary>
    public bool IsInterrupted => IsDestroyed || _phase == Phase.Interrupted;

    /// <summary>Returns whether a race is still being played on this screen. False while the race is interrupted.</summary>
    public bool Plays(AirPlaneMiniGame game) => _game == game && !IsInterrupted;

    /// <summary>Pauses the race for a tutorial. Until <see cref="EndTutorial"/>, steering only changes <see cref="SwipeDir"/>.</summary>
    /// <remarks>Call this only if <see cref="Plays"/> returns true.</remarks>
    public void StartTutorial()
    {
        _phaseAfterTutorial = _phase;
        _phase = Phase.Tutorial;
        SwipeDir = 0;
        _game!.Pause();
    }

    /// <summary>Continues the race after a tutorial. Does nothing if the race has ended during the tutorial.</summary>
    public void EndTutorial()
    {
        if (_phase != Phase.Tutorial)
            return;
        _phase = _phaseAfterTutorial;
        if (_phase == Phase.Flies)
            _game?.Continue();
    }

    /// <summary>Returns the points between which a tutorial moves its hand, in screen pixels.</summary>
    /// <param name="directions">The directions in which the hand drags: 1 is up, -1 is down. If empty, the hand only presses.</param>
    public IEnumerable<Vector3> GetHandTargets(params int[] directions) =>
        // The hand is a little to the right of the screen's centre, and moves by a fifth of the screen's height.
        directions.Prepend(0).Select(direction => new Vector3(Rect.ScreenAt(.62f, .5f + .2f * direction), 0));

    /// <summary>Returns an object at the current position of a cell. The next call moves the same object.</summary>
    public SceneObject Mark(CellView view) => Mark(_cellMark, view.CoursePosition);

    public SceneObject MarkPlane() => Mark(_planeMark, _game!.Plane.CoursePosition);

    SceneObject Mark(Panel mark, Vector2 at)
    {
        Rect.FromScreen(_game!.Course.ToScreen(at), out var position);
        mark.Rect.Position = position;
        return mark;
    }
}
