namespace Corvane.Gui.Farm;

/// <summary>What the player takes out of a panel and drags over something.</summary>
public interface IProductionTool
{
    /// <summary>Name of its picture.</summary>
    string Icon { get; }

    LString Name { get; }

    /// <summary>How many the player has; null where that says nothing.</summary>
    int? Count { get; }

    bool CanDrag { get; }

    /// <summary>Else its tile only shakes.</summary>
    bool CanUse { get; }

    /// <summary>The panel makes room for what lies behind it.</summary>
    bool HideOnDrag { get; }

    /// <summary>Its explanation goes along with it.</summary>
    bool ShowTooltipOnDrag { get; }

    /// <summary>The player has taken it.</summary>
    void OnActivate();

    /// <summary>Sends what it did and hasn't sent yet.</summary>
    Task FlushRequest();

    /// <summary>The player has let it go.</summary>
    void OnDeactivate();
}
