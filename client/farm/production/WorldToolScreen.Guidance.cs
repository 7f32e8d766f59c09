using Corvane.World;

namespace Corvane.Gui.Farm;

// Shows the player what a tool is for and where it can be used.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The minimum distances between the selected building and the window's edges, as fractions of the window. The panel covers the bottom.</summary>
    const float SideMargin = .12f, TopMargin = .12f, PanelMargin = .48f;

    /// <summary>The maximum height to which lower neighbours may move the selected building, as a fraction of the window.</summary>
    const float HighestPosition = .72f;

    /// <summary>How long the hint above the selected building remains after the tool was released, in seconds.</summary>
    const float ReadingTime = 2;

    /// <summary>The maximum distance of neighbours that <see cref="KeepInSight"/> shows with the selected building, as fractions of the window.</summary>
    static readonly Vector2 FarthestNeighbour = new(.25f, .4f);

    /// <summary>The latest hint above the selected building, or null. It may already be destroyed.</summary>
    UIComponent? _beginHere;

    /// <summary>Moves the camera until the selected building and its neighbours in the same state are visible above the panel.</summary>
    /// <remarks>The tools also work on those neighbours.</remarks>
    void KeepInSight()
    {
        // The area of the window in which the selected building may be: the whole window without the margins and without the space for the neighbours.
        var (least, most) = GetNeighbourOffsets();
        var from = new Vector2(SideMargin - least.X, MathF.Min(PanelMargin - least.Y, HighestPosition));
        var to = Vector2.One - new Vector2(SideMargin, TopMargin) - most;
        WorldController.Instance!.KeepInSight(Entity, from, Vector2.Max(from, to));
    }

    /// <summary>Returns how far the neighbours are from the selected building, in both directions along each axis, as fractions of the window.</summary>
    (Vector2 Least, Vector2 Most) GetNeighbourOffsets()
    {
        var world = WorldController.Instance!;
        Vector2 GetWindowPosition(EntityBehaviour entity) => world.WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        var position = GetWindowPosition(Entity);
        Vector2 least = Vector2.Zero, most = Vector2.Zero;
        foreach (var neighbour in AllOfKind.Where(IsAlike))
        {
            var offset = GetWindowPosition(neighbour) - position;
            if (MathF.Abs(offset.X) >= FarthestNeighbour.X || MathF.Abs(offset.Y) >= FarthestNeighbour.Y)
                continue;
            least = Vector2.Min(least, offset);
            most = Vector2.Max(most, offset);
        }
        return (least, most);
    }

    /// <summary>Returns whether a building is in the same state as the selected one: empty, running or finished.</summary>
    bool IsAlike(T entity) => (entity.Recipes?.CanStart, entity.Recipes?.Finished) == (Entity.Recipes?.CanStart, Entity.Recipes?.Finished);

    /// <summary>Outlines the buildings on which a tool can be used: only the selected one if it is suitable, otherwise all suitable ones.</summary>
    /// <param name="tool">The tool. Null removes all outlines.</param>
    /// <param name="all">Whether to outline all suitable buildings even if the selected one is suitable.</param>
    void Outline(IFarmProductionTool? tool, bool all = false)
    {
        bool onlySelected = !all && tool?.Suits(Entity) == true;
        foreach (var entity in AllOfKind)
            entity.SetOutline(onlySelected ? entity == Entity : tool?.Suits(entity) == true);
    }

    /// <summary>Removes the hint above the selected building, after the player has had time to read it.</summary>
    async Task HideBeginHere()
    {
        // The next use of a tool can already show a new hint, which must stay.
        var words = _beginHere;
        await Wait.RealSeconds(ReadingTime);
        words.DestroyObject();
    }

    /// <summary>Shows the tooltip of the tool under the pointer if it needs one, otherwise that of the chosen tool.</summary>
    protected override void PlaceTip()
    {
        var view = Pointed ?? _strip.ChosenView;
        // During a drag, the tooltip is at the pointer instead of the tile. Before the panel is open, the tiles have no positions.
        bool isOverTile = IsRunning && !DragActive;
        Tip.Object.Active = view != null && (!isOverTile || _strip.IsInSight(view));
        if (view != null && isOverTile)
            Tip.ShowOver(view, panel);
    }

    void HideTip()
    {
        if (Tip.Object.Active)
            SoundConfig.C.productionTooltipHide.PlayOnceInUI();
        Tip.Object.Active = false;
    }
}
