namespace Corvane.Gui.Farm;

/// <summary>A tool that the player can drag out of a panel and use on other objects.</summary>
public interface IProductionTool
{
    /// <summary>The name of the tool's icon.</summary>
    string Icon { get; }

    LString Name { get; }

    /// <summary>The number on the tool's tile, such as the amount of feed. If null, a recipe's tile shows how many of its products the player has.</summary>
    int? Count { get; }

    bool CanDrag => true;

    /// <summary>Whether the player can use the tool. Otherwise its tile shakes when the player tries to drag it.</summary>
    bool CanUse { get; }

    /// <summary>Whether the panel is hidden while the player drags the tool over the farm, so that the objects behind it can be reached.</summary>
    bool HideOnDrag => false;

    /// <summary>Whether the tool's tooltip stays beside it at the beginning of a drag over the farm.</summary>
    bool ShowTooltipOnDrag => false;

    void OnActivate() { }

    /// <summary>Sends all changes that the tool has made but not sent yet. Most tools send each change immediately.</summary>
    Task FlushRequest() => Task.CompletedTask;

    /// <summary>Called when the player has released the tool and its changes have been sent.</summary>
    void OnDeactivate() { }
}
