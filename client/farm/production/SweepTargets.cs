using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Decides on which buildings the player wants to use a tool, from the order in which the pointer reaches them.</summary>
/// <remarks>
/// <para>The player means the selected building, and all that the pointer reaches after it.</para>
/// <para>Buildings that the pointer reaches earlier may only be in its way, so they wait. The player means them, too, if the pointer has made a detour to
/// reach them, or if the tool is released on one of them without reaching the selected building.</para>
/// <para>In a harvest, the player means all buildings. They only wait if the barn lacks space for them and the selected one, which then comes first.</para>
/// </remarks>
sealed class SweepTargets<T>(IFarmProductionTool tool, T selected) where T : ProductionEntityBehaviour
{
    /// <summary>The buildings that wait, because the pointer passed them before it reached the selected one.</summary>
    readonly List<T> _passed = [];
    readonly IHarvestTool? _harvest = tool as IHarvestTool;
    bool _isSelectedReached;

    /// <summary>The pointer's path from the panel to the first building on which the tool is used. The caller adds its points.</summary>
    public PointerPath Path { get; } = new(selected);

    /// <summary>The waiting buildings, if the player already seems to mean them. Otherwise empty.</summary>
    public IEnumerable<T> Likely => _harvest != null || Path.HasDetour ? _passed : [];

    /// <summary>Called when the pointer reaches a building. Returns the buildings on which to use the tool now, in this order.</summary>
    /// <param name="pointer">The current position of the pointer, in screen pixels.</param>
    /// <param name="canBeginAnywhere">Whether no building has to wait, for example because the selected one is already sown.</param>
    public IEnumerable<T> Reach(T entity, Vector2 pointer, bool canBeginAnywhere)
    {
        if (entity == selected)
        {
            _isSelectedReached = true;
            return [selected, .. TakePassed(areMeant: IsDetourTo(pointer))];
        }
        // If the pointer goes on after a detour, the player means the passed buildings, too.
        if (_isSelectedReached)
            return [.. TakePassed(areMeant: Path.HasDetour), entity];
        if (canBeginAnywhere || _harvest?.HasRoomFor(entity, selected) == true)
            return [entity];
        if (!_passed.Contains(entity))
            _passed.Add(entity);
        return [];
    }

    /// <summary>Called when the player releases the tool over a building, or over the ground. Returns the buildings on which to use the tool.</summary>
    public IEnumerable<T> Release(Vector2 pointer, bool isOverBuilding) => TakePassed(areMeant: _isSelectedReached ? IsDetourTo(pointer) : isOverBuilding);

    /// <summary>Returns whether the player has made a detour to the pointer's position.</summary>
    /// <remarks>A path that leads straight to the edge of the selected building can be a detour to its middle. That isn't enough.</remarks>
    bool IsDetourTo(Vector2 pointer) => Path.HasDetour && Path.HasDetourTo(WorldController.Instance!.ScreenToFieldPos(pointer));

    /// <summary>Returns the waiting buildings if the player means them, which is always the case in a harvest. They then no longer wait.</summary>
    T[] TakePassed(bool areMeant)
    {
        if (!areMeant && _harvest == null)
            return [];
        T[] passed = [.. _passed];
        _passed.Clear();
        return passed;
    }
}
