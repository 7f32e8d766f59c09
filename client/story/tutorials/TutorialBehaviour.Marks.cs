namespace Corvane.Story;

// What points the player at something during a step: arrows, hands, and objects that pulsate.
public sealed partial class TutorialBehaviour
{
    readonly Panel _marks = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly List<TutorialHand> _activeHands = [];
    readonly List<TutorialArrow> _activeArrows = [];
    readonly List<Tween> _activePulsation = [];

    public IReadOnlyList<TutorialHand> Hands => _activeHands;
    public IReadOnlyList<TutorialArrow> Arrows => _activeArrows;

    /// <summary>Shows an arrow that points at an object, until the end of the step.</summary>
    /// <inheritdoc cref="TutorialArrow.SetTarget"/>
    public TutorialArrow CreateArrow(SceneObject target, Pivot? pivot = null, bool animate = true)
    {
        var arrow = _marks.Object.AddChild(new TutorialArrow());
        arrow.SetTarget(target, pivot, animate);
        arrow.SetAnyTapActive(WaitsForAnyTap);
        _activeArrows.Add(arrow);
        return arrow;
    }

    /// <summary>Shows a hand until the end of the step. It is invisible until it has targets or positions.</summary>
    /// <param name="hideOnAction">Whether its path, too, disappears while the player is pressing something.</param>
    public TutorialHand CreateHand(bool hideOnAction = true)
    {
        var hand = _marks.Object.AddChild(new TutorialHand());
        hand.Init(hideOnAction);
        _activeHands.Add(hand);
        return hand;
    }

    /// <summary>Shows a hand that moves over the targets, from the first to the last, again and again.</summary>
    public TutorialHand CreateHand(IEnumerable<SceneObject> targets, bool hideOnAction = true)
    {
        var hand = CreateHand(hideOnAction);
        hand.SetTargets(targets);
        return hand;
    }

    /// <summary>Shows a hand that moves over positions in the world (<paramref name="sceneSpace"/>) or on the screen, in pixels.</summary>
    public TutorialHand CreateHand(IEnumerable<Vector3> positions, bool sceneSpace, bool hideOnAction = true)
    {
        var hand = CreateHand(hideOnAction);
        hand.SetPositions(positions, sceneSpace);
        return hand;
    }

    /// <summary>Lets an object shrink and grow until the end of the step. Returns null if the object doesn't exist.</summary>
    public Tween? CreatePulsation(SceneObject? target)
    {
        if (target.Alive() is not { } thing)
            return null;
        var scale = thing.GetRestingScale();
        var pulsation = this.Animate(1, .9f, 1, share => thing.Alive()?.Scale = scale * share, Ease.InOutSine)
            .InRealTime()
            .Repeat(backAndForth: true)
            .OnEnd(_ => thing.Alive()?.Scale = scale);
        _activePulsation.Add(pulsation);
        return pulsation;
    }

    public void ClearPulsations()
    {
        _activePulsation.ForEach(pulsation => pulsation.Kill());
        _activePulsation.Clear();
    }

    void ClearMarks()
    {
        ClearPulsations();
        _marks.Object.DestroyChildren();
        _activeHands.Clear();
        _activeArrows.Clear();
    }
}
