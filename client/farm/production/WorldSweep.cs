using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel from which the player takes a tool for a <see cref="WorldSweep{T}"/>.</summary>
interface ISweepHost<T>
{
    /// <summary>Whether the selected building no longer needs the tool.</summary>
    bool IsFirstDone { get; }

    /// <summary>Returns whether the panel covers a point of the screen.</summary>
    bool IsInPanel(Vector2 point);

    /// <summary>Returns the building at a point of the screen on which the tool can be used, or null.</summary>
    T? Find(Vector2 point, IFarmProductionTool tool);

    /// <summary>Returns whether the tool may be used on a building. Called each time before the tool is used.</summary>
    bool CanUseOn(T entity);

    /// <summary>Called when the pointer reaches a building on which the tool can be used.</summary>
    void OnBuildingReached();

    /// <summary>Called just before the tool is used for the first time in this sweep.</summary>
    void OnBegun();

    /// <summary>Called after each attempt to use the tool on a building, with true if it was successful.</summary>
    void OnApplied(bool result);
}

/// <summary>One use of a tool, from the moment when the player takes it until its release. The tool is used on buildings that the pointer passes.</summary>
/// <param name="first">The selected building. The tool is usually used there first, even if the pointer passes other buildings earlier.</param>
/// <param name="before">The previous sweep, or null. Its remaining work is done first.</param>
/// <remarks>
/// On its way to the selected building, the pointer can pass others. The player means them, too, in a harvest, or if the pointer makes a detour to reach
/// them. They then get their turn after the selected building. If the pointer goes straight to the selected building, the others are ignored.
/// A harvest can begin with another building than the selected one, as long as the barn has space for the products of both.
/// If the pointer returns to a building, the tool can be used there again.
/// </remarks>
sealed class WorldSweep<T>(ISweepHost<T> host, IFarmProductionTool tool, T first, WorldSweep<T>? before) where T : ProductionEntityBehaviour
{
    /// <summary>The distance between the tested points of the pointer's path, in cells. A fast pointer passes several cells between two frames.</summary>
    const float Step = .2f;

    readonly IHarvestTool? _harvest = tool as IHarvestTool;

    /// <summary>The path of the pointer until the tool is used for the first time.</summary>
    readonly PointerPath _path = new(first);

    /// <summary>The buildings that the pointer passed before it reached the selected one. <see cref="UsePassed"/> uses the tool on them.</summary>
    readonly List<T> _passed = [];

    readonly ToolQueue<T> _queue = new(tool, host.OnApplied, before?._queue);

    /// <summary>The building under the pointer, or null.</summary>
    T? _under;

    /// <summary>The last position of the pointer, in screen pixels.</summary>
    Vector2? _lastPoint;

    /// <summary>Whether the pointer has reached the selected building.</summary>
    bool _hasMetFirst;

    /// <summary>Whether the pointer left the straight path to the selected building before the tool was used for the first time.</summary>
    bool _hasLeftPath;

    /// <summary>Whether the tool has been used on a building.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>Whether the player has moved the tool out of the panel since taking it.</summary>
    public bool IsOut { get; set; }

    /// <summary>Sets the position of the pointer without using the tool on the buildings in between.</summary>
    public void SkipTo(Vector2 point) => _lastPoint = point;

    /// <summary>Moves the pointer, and uses the tool on all buildings between its last position and this one.</summary>
    public void MoveTo(Vector2 point)
    {
        var world = WorldController.Instance!;
        var from = _lastPoint ?? point;
        _lastPoint = point;
        int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / Step);
        for (int i = 1; i <= steps; i++)
        {
            var position = Vector2.Lerp(from, point, i / (float)steps);
            if (!HasBegun)
                FollowPath(position);
            var entity = host.Find(position, tool);
            if (entity == _under)
                continue;
            _under = entity;
            if (entity == null)
                continue;
            host.OnBuildingReached();
            Touch(entity);
        }
    }

    /// <summary>Extends the path by a position. If the pointer leaves the straight path, outlines the buildings that the player then also means.</summary>
    void FollowPath(Vector2 position)
    {
        // Tests the interpolated positions, because the pointer can leave the panel between two frames.
        if (_path.HasBegun || !host.IsInPanel(position))
            _path.Add(position);
        if (_harvest != null || _hasLeftPath || !_path.HasBegun || !_path.IsDetour(position, FieldSpace.FromWorld(first.Object.WorldPosition)))
            return;
        _hasLeftPath = true;
        _passed.ForEach(passed => passed.SetOutline(true));
    }

    /// <summary>Called when the pointer has reached a building. Uses the tool there, or notes the building if the player may only be passing it.</summary>
    public void Touch(T entity)
    {
        if (entity == first)
        {
            _hasMetFirst = true;
            Use(first);
            UsePassed();
        }
        else if (_hasMetFirst)
        {
            UsePassed();
            Use(entity);
        }
        else if (host.IsFirstDone || _harvest?.HasRoomFor(entity, first) == true)
            Use(entity);
        else if (!_passed.Contains(entity))
        {
            _passed.Add(entity);
            if (_harvest != null || _hasLeftPath)
                entity.SetOutline(true);
        }
    }

    /// <summary>Uses the tool on the buildings in <see cref="_passed"/> if the player probably means them. Also called when the tool is released.</summary>
    public void UsePassed()
    {
        if (!MeansPassed())
            return;
        _passed.ForEach(Use);
        _passed.Clear();
    }

    /// <summary>Returns whether the player probably also means the buildings in <see cref="_passed"/>. In a harvest, that is always the case.</summary>
    bool MeansPassed()
    {
        if (_harvest != null)
            return true;
        // The player releases the tool on another building, without having reached the selected one.
        if (!_hasMetFirst)
            return _under != null;
        if (!_hasLeftPath)
            return false;
        // Either the pointer goes on to more buildings, or its path still isn't straight when its end is known. The player may aim at the building's edge.
        bool goesOn = _under != null && _under != first;
        return goesOn || _path.HasDetour(WorldController.Instance!.ScreenToFieldPos(_lastPoint!.Value));
    }

    void Use(T entity)
    {
        if (!HasBegun)
        {
            HasBegun = true;
            host.OnBegun();
        }
        if (host.CanUseOn(entity))
            _queue.Add(entity);
    }
}
