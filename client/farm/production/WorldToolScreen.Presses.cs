using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Handles presses on the buildings above the panel. They select the building, and can also use the chosen tool: _sweep then follows the pointer.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The time at which the player last selected another building with a click, on the clock of <see cref="Pointers.Now"/>.</summary>
    double _selectedAt = double.NegativeInfinity;

    /// <summary>Whether a press on a building uses the chosen tool there. Otherwise the press only selects the building.</summary>
    protected abstract bool WorksOnPress { get; }

    /// <summary>Returns whether a click on a building selects it. Otherwise the click closes the panel.</summary>
    protected abstract bool CanSelect(T entity);

    /// <summary>Uses the chosen tool on the pressed building, and selects it. The player can go on to other buildings until the pointer is released.</summary>
    protected override void StartPress(Vector2 point)
    {
        if (!WorksOnPress || _strip.ChosenView?.Tool is not { CanUse: true } tool)
            return;
        if (FindBuilding(point, tool) is not { } pressed)
            return;
        bool wasSelected = pressed == Entity;
        if (!wasSelected)
            ChangeEntity(pressed);
        dragItem.Show(tool);
        dragItem.MoveTo(point);
        StartTool(tool, point);
        // A double click that selects a building doesn't also use a tool, unless it becomes a drag. Harvesting needs no such protection, because it is free.
        bool onlySelects = wasSelected && App.Pointers.IsSecondClick(_selectedAt) && tool is not IHarvestTool;
        if (onlySelects)
            App.Pointers.Ignore(pressed.Object, "a double click only selects it");
        else
            _sweep?.MoveTo(point);
    }

    /// <summary>Handles a click that has started no tool. Selects the clicked building, or closes the panel if that isn't possible.</summary>
    protected override void TapWorld(WorldPress press)
    {
        if (FindBuilding(press.Point) is not { } clicked || !CanSelect(clicked))
            base.TapWorld(press);
        // If the selected building was just sown or harvested, a click shows the tools for its new state.
        else if (clicked != Entity || !HasToolFor(Entity))
        {
            _selectedAt = press.Since;
            ChangeEntity(clicked);
        }
    }

    /// <summary>Returns the building on the ground at a point of the screen. If there is none, returns one whose view covers the point, or null.</summary>
    /// <param name="tool">If not null, buildings on which this tool can't be used are ignored.</param>
    static T? FindBuilding(Vector2 point, IFarmProductionTool? tool = null)
    {
        var world = WorldController.Instance!;
        if (world.Home!.PlayerMap.GetEntity(world.ScreenToFieldPos(point)) is T onGround && Fits(onGround))
            return onGround;
        foreach (var hit in world.CurrentScene!.Raycast(point))
            if (hit.Object.GetAbove<T>() is { } entity && Fits(entity))
                return entity;
        return null;

        // Tutorials can restrict which buildings the player may use.
        bool Fits(T entity) => tool?.Suits(entity) != false && TutorialSystem.CheckWorldRaycast(entity);
    }
}
