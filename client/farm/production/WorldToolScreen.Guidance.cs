using Corvane.Farm;
using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Gui.Farm;

// Shows where a tool can be used: outlines the buildings, and shows a hint above the selected one if the player must begin there.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The latest hint above the selected building, or null. It may already be destroyed.</summary>
    UIComponent? _hint;

    /// <summary>All buildings for which the panel can be used.</summary>
    static IEnumerable<T> AllOfKind => GameScenePlayerMap.Get()!.PlayerEntities.OfType<T>();

    /// <summary>Whether any building needs one of the tools that the panel currently shows.</summary>
    bool HasWork => AllOfKind.Any(HasToolFor);

    bool HasToolFor(T entity) => ItemsList.Elements.Any(view => view.Tool?.Suits(entity) == true);

    /// <summary>Shows where the player can use the tool that they have just dragged from its tile.</summary>
    void ShowWhereToBegin(IFarmProductionTool tool)
    {
        // A harvest can begin with any building.
        bool isHarvest = tool is IHarvestTool;
        Outline(tool, first: isHarvest ? null : Entity);
        // Tutorials show their own hints.
        if (!isHarvest && !CanBeginAnywhere && !TutorialSystem.active)
            _hint = SimpleBubble.KeepOver(Entity, BeginHere);
    }

    /// <summary>Outlines all buildings that still need the tool. Called when the player has begun to use it.</summary>
    void ShowWorkLeft(IFarmProductionTool tool)
    {
        _hint.DestroyObject();
        Outline(tool);
    }

    /// <summary>Shows again where a tool can be used, because it was released unused. The hint disappears after a moment.</summary>
    async Task RemindOfUse(IFarmProductionTool tool)
    {
        Outline(tool, first: Entity);
        // The next use of a tool can soon show another hint, which must stay.
        var hint = _hint;
        await Wait.RealSeconds(2);
        hint.DestroyObject();
    }

    /// <summary>Outlines all buildings on which a tool can be used. Null removes all outlines.</summary>
    /// <param name="first">The building with which the player should begin, or null. If the tool can be used there, only this one is outlined.</param>
    void Outline(IFarmProductionTool? tool, T? first = null)
    {
        bool onlyFirst = first != null && tool?.Suits(first) == true;
        foreach (var entity in AllOfKind)
            entity.SetOutline(onlyFirst ? entity == first : tool?.Suits(entity) == true);
    }
}
