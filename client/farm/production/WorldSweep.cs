using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>
/// The way of one tool over buildings of the world, from when it is taken in the hand until it is let go. It works on each
/// once for each time that the pointer comes over it, one after the other.
/// </summary>
/// <param name="tool">What is swept.</param>
/// <param name="first">The selected building. The others get their turn when it has had its own, or when the tool is let go over one of them. A harvest begins with any, as long as the barn has room for the first.</param>
/// <param name="before">The last sweep. What it still does goes first.</param>
sealed class WorldSweep<T>(IFarmProductionTool tool, T first, WorldSweep<T>? before) where T : ProductionEntityBehaviour
{
    /// <summary>In cells: a fast pointer skips some between two frames.</summary>
    const float Step = .2f;

    readonly IHarvestTool? _harvest = tool as IHarvestTool;

    /// <summary>Where the hand has been on the screen since the tool came out of the panel, until it began to work.</summary>
    readonly List<Vector2> _way = [];

    /// <summary>Those that the tool has come to before the first. They wait for it.</summary>
    readonly List<T> _passed = [];

    Task _applying = before?._applying ?? Task.CompletedTask;
    T? _under;
    Vector2? _lastPoint;
    bool _hasMetFirst;

    /// <summary>How often the player was told what is missing.</summary>
    int _refusals;

    /// <summary>The player means all that they pass. Whoever goes straight to the first means only that one.</summary>
    bool _meansAll = tool is IHarvestTool;

    /// <summary>The tool works on whatever it comes to.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>The point of the screen lies there.</summary>
    public required Func<Vector2, bool> IsInPanel { get; init; }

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
    public void SkipTo(Vector2 point) => _lastPoint = point;

    /// <summary>Works on every building between the last point and this one.</summary>
    public void MoveTo(Vector2 point)
    {
        var world = WorldController.Instance!;
        var from = _lastPoint ?? point;
        _lastPoint = point;
        int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / Step);
        for (int i = 1; i <= steps; i++)
        {
            var place = Vector2.Lerp(from, point, i / (float)steps);
            // The moves of a fast pointer lie far apart.
            if (!HasBegun && (_way.Count > 0 || !IsInPanel(place)))
                _way.Add(place);
            if (!_meansAll && !HasBegun && _way.Count > 0 && IsBesideTheWay(place, FieldSpace.FromWorld(first.Object.WorldPosition)))
            {
                _meansAll = true;
                _passed.ForEach(passed => passed.SetOutline(true));
            }
            var entity = Find(place, tool);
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
        if (entity == first)
        {
            _hasMetFirst = true;
            Use(first);
            if (_harvest != null || _meansAll && !CameStraight)
                UsePassed();
        }
        else if (_hasMetFirst)
        {
            if (_meansAll)
                UsePassed();
            Use(entity);
        }
        else if (IsFirstServed() || _harvest?.HasRoomFor(entity, first) == true)
            Use(entity);
        else if (!_passed.Contains(entity))
        {
            _passed.Add(entity);
            if (_meansAll)
                entity.SetOutline(true);
        }
    }

    /// <summary>Who doesn't get to the first, but ends over a building that waits for the tool, means all that they have passed. A turn just before the first shows only now.</summary>
    public void LetGo()
    {
        if (_hasMetFirst ? _meansAll && !CameStraight : _harvest != null || _under != null)
            UsePassed();
    }

    /// <summary>Whoever ends at the first then means only that one, wherever on it.</summary>
    bool CameStraight
    {
        get
        {
            var here = WorldController.Instance!.ScreenToFieldPos(_lastPoint!.Value);
            return !_way.Exists(passed => IsBesideTheWay(passed, here));
        }
    }

    /// <summary>Farther from the straight way to the goal than a quarter of a field. That is measured on the ground, which the player sees at a slant.</summary>
    /// <remarks>A row of fields that lies on the way is hardly less straight, and a hand that aims at one field is hardly less steady.</remarks>
    bool IsBesideTheWay(Vector2 point, Vector2 goal)
    {
        var world = WorldController.Instance!;
        var (from, place) = (world.ScreenToFieldPos(_way[0]), world.ScreenToFieldPos(point));
        var way = goal - from;
        float done = Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(place, from + done * way) > first.RectInt.width / 4f;
    }

    void UsePassed()
    {
        _passed.ForEach(Use);
        _passed.Clear();
    }

    void Use(T entity)
    {
        if (!HasBegun)
        {
            HasBegun = true;
            Begun();
        }
        if (!MayTouch(entity))
            return;
        _applying = Apply(_applying, entity);
        _applying.Forget();
    }

    async Task Apply(Task previous, T entity)
    {
        using var busy = entity.Lock();
        int refusals = _refusals;
        await previous.Settled();
        // Once is enough for all that waited.
        if (entity.IsDestroyed || refusals != _refusals)
            return;
        bool result = await tool.Apply(entity, slotId: 0);
        if (!result && !entity.IsDestroyed && tool.Suits(entity))
            _refusals++;
        if (!entity.IsDestroyed)
            entity.SetOutline(false);
        Applied(result);
    }
}
