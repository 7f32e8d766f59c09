using Corvane.World;

namespace Corvane.Gui.Farm;

// How the player sees what a tool is for and where it can be used.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>From the middle of a building to the sides and the top of the screen, and to the panel.</summary>
    const float SideMargin = .12f, TopMargin = .12f, PanelMargin = .48f;

    /// <summary>Seconds for which the player still sees where to begin.</summary>
    const float ReadingTime = 2;

    /// <summary>In widths and heights of the screen. What is farther away doesn't fit beside the building or above the panel.</summary>
    static readonly Vector2 FarthestNeighbour = new(.25f, .4f);

    /// <summary>Over the selected building, until the tool gets there.</summary>
    UIComponent? _beginHere;

    /// <summary>The tools work on neighbours in the same state, too: they must lie neither behind the panel and its tooltip nor outside the window.</summary>
    void KeepInSight()
    {
        var world = WorldController.Instance!;
        Vector2 Place(EntityBehaviour entity) => world.WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        var (place, least, most) = (Place(Entity), Vector2.Zero, Vector2.Zero);
        foreach (var neighbour in AllOfKind.Where(IsAlike))
            if (Place(neighbour) - place is var way && MathF.Abs(way.X) < FarthestNeighbour.X && MathF.Abs(way.Y) < FarthestNeighbour.Y)
                (least, most) = (Vector2.Min(least, way), Vector2.Max(most, way));
        Vector2 from = new(SideMargin - least.X, MathF.Min(PanelMargin - least.Y, .72f)), to = Vector2.One - new Vector2(SideMargin, TopMargin) - most;
        world.KeepInSight(Entity, from, Vector2.Max(from, to));
    }

    /// <summary>Empty, ripe or growing as the selected one is.</summary>
    bool IsAlike(T entity) => (entity.Recipes?.CanStart, entity.Recipes?.Finished) == (Entity.Recipes?.CanStart, Entity.Recipes?.Finished);

    /// <summary>Shows where the tool can be used: first on the selected building, and then on all that wait for it.</summary>
    void Outline(IFarmProductionTool? tool, bool all = false)
    {
        bool isFirst = !all && tool?.Suits(Entity) == true;
        foreach (var entity in AllOfKind)
            entity.SetOutline(isFirst ? entity == Entity : tool?.Suits(entity) == true);
    }

    /// <summary>Whoever has let the tool go elsewhere has time to read it.</summary>
    async Task HideBeginHere()
    {
        var words = _beginHere;
        await Wait.RealSeconds(ReadingTime);
        words.DestroyObject();
    }

    /// <summary>Where the pointer asks for nothing else, it explains the chosen tool.</summary>
    protected override void PlaceTip()
    {
        var view = Pointed ?? ChosenView;
        Tip.Object.Active = view != null && (DragActive || IsInSight(view));
        if (view != null && IsRunning && !DragActive)
            Tip.ShowOver(view, panel);
    }

    void HideTip()
    {
        if (Tip.Object.Active)
            SoundConfig.C.productionTooltipHide.PlayOnceInUI();
        Tip.Object.Active = false;
    }

    /// <summary>The list can be scrolled away from it.</summary>
    bool IsInSight(ProductionItemView view)
    {
        if (!IsRunning)
            return true;
        float middle = view.Rect.In(_scroll.Rect).Center.X;
        return middle > _scroll.Rect.Local.X && middle < _scroll.Rect.Local.Right;
    }
}
