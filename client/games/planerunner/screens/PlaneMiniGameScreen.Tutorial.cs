using Corvane.Games;

namespace Corvane.Gui.Games;

// What lessons want of the screen.
public sealed partial class PlaneMiniGameScreen
{
    /// <summary>They lie over what a lesson points at, and over the plane.</summary>
    readonly Panel _mark = new() { Rect = { Size = new(150) } }, _planeMark = new() { Rect = { Size = new(230, 190) } };

    bool _isTutorialActive;

    /// <summary>The last pull during a lesson: 1 was up, -1 down, 0 none yet.</summary>
    public int SwipeDir { get; set; }

    /// <summary>The race isn't over.</summary>
    public bool Plays(AirPlaneMiniGame game) => _game == game && !IsDestroyed && _phase != Phase.Stands;

    /// <summary>Something that is there where the cell is seen.</summary>
    public SceneObject Mark(CellView view) => Mark(_mark, view.Place);

    /// <summary>Something that is there where the plane is seen.</summary>
    public SceneObject MarkPlane() => Mark(_planeMark, _game!.Plane.Place);

    SceneObject Mark(Panel mark, Vector2 at)
    {
        if (Rect.FromScreen(_game!.Course.ToScreen(at), out var place))
            mark.Rect.Position = place;
        return mark;
    }

    /// <summary>Where a hand pulls, in pixels.</summary>
    /// <param name="ways">1 is up, -1 down. None: it only presses.</param>
    public IEnumerable<Vector3> GetHandTargets(params int[] ways) => ways.Prepend(0).Select(way => new Vector3(Rect.ScreenAt(.62f, .5f + .2f * way), 0));

    /// <summary>The race stands still, and pulls only tell their way.</summary>
    public void StartTutorial()
    {
        (_isTutorialActive, SwipeDir) = (true, 0);
        _game!.Pause();
    }

    public void EndTutorial()
    {
        _isTutorialActive = false;
        if (_phase == Phase.Flies)
            _game?.Continue();
    }
}
