using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>
/// The way of one tool over buildings of the world, from when it is taken in the hand until it is let go. It works on each
/// once for each time that the pointer comes over it, one after the other.
/// </summary>
/// <param name="tool">What is swept.</param>
/// <param name="first">The selected building. The others get their turn when it has had its own, or when the tool is let go over one of them.</param>
/// <param name="before">The last sweep. What it still does goes first.</param>
sealed class WorldSweep<T>(IFarmProductionTool tool, T first, WorldSweep<T>? before) where T : ProductionEntityBehaviour
{
    /// <summary>In cells: a fast pointer skips some between two frames.</summary>
    const float Step = .2f;

    /// <summary>Those that the tool has passed by before it came to the first.</summary>
    readonly List<T> _skipped = [];

    Task _applying = before?._applying ?? Task.CompletedTask;
    T? _under;
    Vector2? _lastPoint;

    /// <summary>Where the tool has left the panel.</summary>
    Vector2 _start;

    /// <summary>The selected building wasn't the last that got the tool.</summary>
    bool _hasGoneOn;

    /// <summary>The tool works on whatever it comes to.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>The selected building needs the tool no more, so it may go to others at once.</summary>
    public required Func<bool> IsFirstServed { get; init; }

    /// <summary>From now on the others get their turn.</summary>
    public required Action Begun { get; init; }

    /// <summary>Asked before each building that would get the tool.</summary>
    public required Func<T, bool> MayTouch { get; init; }

    /// <summary>The tool is over a building that it suits.</summary>
    public required Action Met { get; init; }

    /// <summary>The tool has worked on a building, or was refused.</summary>
    public required Action<bool> Applied { get; init; }

    /// <summary>The building on that point of the ground; else one that stands before it. With a tool, only one that waits for it.</summary>
    public static T? Find(Vector2 point, IFarmProductionTool? tool = null)
    {
        bool Fits(T entity) => tool?.Suits(entity) != false && TutorialSystem.CheckWorldRaycast(entity);
        var world = WorldController.Instance!;
        if (world.Home!.PlayerMap.GetEntity(world.ScreenToFieldPos(point)) is T onGround && Fits(onGround))
            return onGround;
        foreach (var hit in world.CurrentScene!.Raycast(point))
            if (hit.Object.GetAbove<T>() is { } entity && Fits(entity))
                return entity;
        return null;
    }

    /// <summary>The pointer is there now, without having touched anything on its way.</summary>
    public void SkipTo(Vector2 point) => _lastPoint = _start = point;

    /// <summary>Works on every building between the last point and this one.</summary>
    public void MoveTo(Vector2 point)
    {
        var from = _lastPoint ?? point;
        _lastPoint = point;
        foreach (var entity in FindAll(from, point))
        {
            if (entity == _under)
                continue;
            _under = entity;
            if (entity == null)
                continue;
            Met();
            Touch(entity);
        }
    }

    public void Touch(T entity)
    {
        if (HasBegun || entity == first || IsFirstServed())
            Use(entity);
        else if (!_skipped.Contains(entity))
        {
            _skipped.Add(entity);
            entity.SetOutline(true);
        }
    }

    /// <summary>Over a building that waits for the tool, or has just got it, the player means all that they have swept over.</summary>
    public void LetGo()
    {
        if (HasBegun ? EndsAtFirst() : _under != null)
            _skipped.ForEach(Use);
    }

    /// <summary>The sweep ends at the selected building, after others that don't just lie before it.</summary>
    bool EndsAtFirst()
    {
        if (_hasGoneOn || _skipped.Count == 0 || _lastPoint is not { } end || Find(end) != first)
            return false;
        var straight = FindAll(_start, end).ToHashSet();
        return !_skipped.TrueForAll(straight.Contains);
    }

    /// <summary>What waits for the tool on the straight way between two points, with gaps and repetitions.</summary>
    IEnumerable<T?> FindAll(Vector2 from, Vector2 to)
    {
        var world = WorldController.Instance!;
        int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(to)) / Step);
        for (int i = 1; i <= steps; i++)
            yield return Find(Vector2.Lerp(from, to, i / (float)steps), tool);
    }

    void Use(T entity)
    {
        if (!HasBegun)
        {
            HasBegun = true;
            Begun();
        }
        _hasGoneOn |= entity != first;
        if (!MayTouch(entity))
            return;
        _applying = Apply(_applying, entity);
        _applying.Forget();
    }

    async Task Apply(Task previous, T entity)
    {
        using var busy = entity.Lock();
        // One that was refused doesn't keep the others from it.
        await previous.Settled();
        if (entity.IsDestroyed)
            return;
        bool result = await tool.Apply(entity, slotId: 0);
        if (!entity.IsDestroyed)
            entity.SetOutline(false);
        Applied(result);
    }
}
