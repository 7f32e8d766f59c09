using Corvane.Story;

namespace Corvane.World;

// Decides what a press on the world hits. Without another tool, the scene itself passes the press to the object under the pointer.
public abstract partial class GameScene
{
    /// <summary>The results of the last <see cref="Raycast(Vector2)"/>. If more objects are under the pointer, only the nearest ten are considered.</summary>
    readonly Hit[] _hits = new Hit[10];

    /// <summary>Returns the handler for a press on the world: that of the tool, if there is one, or of the object under the pointer.</summary>
    public IGestureControl? Tap(Vector2 point) => (WorldTool ?? this).Tap(point);

    IGestureControl? IWorldTool.Tap(Vector2 point) => RaycastTap(point) is { } handler ? new GameSceneTapHandler(handler) : CreateEmptyTapHandler(point);

    /// <summary>Handles a click beside an open panel: closes the panel or, if another object was clicked, lets that object close it and react.</summary>
    /// <param name="other">The object under the pointer when the press began, since the view may move during the press. Null for the ground.</param>
    public void TapBesidePanel(IDefaultTapHandler? other)
    {
        if (other != null)
            other.Tap();
        else
            WorldTool?.TryEnd().Forget();
    }

    /// <summary>Returns the object that reacts to a tap at a screen point: the one with the highest <see cref="IDefaultTapHandler.tapPriority"/>.</summary>
    /// <remarks>
    /// If priorities are equal, an object whose model is hit wins over one where only the box around the model is hit.
    /// Call this only for presses, because the current tutorial step is also asked. If it doesn't allow the press, the press is reported as ignored.
    /// </remarks>
    public virtual IDefaultTapHandler? RaycastTap(Vector2 point)
    {
        IDefaultTapHandler? best = null, refused = null;
        // Starts below the rank of each object that can be tapped.
        (int Priority, bool IsModelHit) bestRank = (IDefaultTapHandler.Untappable, true);
        var ray = WorldController.Instance!.ScreenToRay(point);
        foreach (var hit in Raycast(point))
        {
            // A lower priority is enough to skip an object. This saves the slow check of its model.
            if (hit.Object.GetAbove<IDefaultTapHandler>() is not { } found || found.tapPriority < bestRank.Priority)
                continue;
            var rank = (found.tapPriority, IsModelHit: hit.Object.Get<EntityView>()?.IsHit(ray) != false);
            if (rank.CompareTo(bestRank) <= 0)
                continue;
            if (TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectRaycast, found))
                (best, bestRank) = (found, rank);
            else
                refused = found;
        }
        if (best == null && refused != null)
            App.Pointers.Ignore((refused as Component)?.Object, "the tutorial doesn't allow it");
        return best;
    }

    /// <summary>Returns the nearest object at a screen point. Null if it isn't a <typeparamref name="T"/>, is locked, or is excluded by a tutorial.</summary>
    /// <remarks>Call this only when the player uses a tool there, because that can end a tutorial step.</remarks>
    public T? Raycast<T>(Vector2 point) where T : class =>
        Raycast(point) is [var nearest, ..]
        && nearest.Object.GetAbove<T>() is { } found and not ILockable { Locked: true }
        && TutorialSystem.CheckWorldRaycast(found)
            ? found : null;

    /// <summary>Returns the nearest object at a point of the screen if it reacts when the pointing hand of a tutorial passes over it, otherwise null.</summary>
    public IHandTarget? RaycastHand(Vector2 point) => Raycast(point) is [var nearest, ..] ? nearest.Object.GetAbove<IHandTarget>() : null;

    /// <summary>Returns the objects under a point of the screen, nearest first. Valid until the next call.</summary>
    public ReadOnlySpan<Hit> Raycast(Vector2 point) => _hits.AsSpan(0, App.Picking.Raycast(WorldController.Instance!.ScreenToRay(point), _hits));

    /// <summary>Returns the handler for a press for which <see cref="RaycastTap"/> finds no object. Null if nothing reacts to a click.</summary>
    protected virtual IGestureControl? CreateEmptyTapHandler(Vector2 point) => null;
}
