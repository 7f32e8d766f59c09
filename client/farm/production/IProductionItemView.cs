namespace Corvane.Gui.Farm;

/// <summary>Shows a tool in a panel, and can be dragged out of it.</summary>
public interface IProductionItemView
{
    IProductionTool? Tool { get; }

    /// <summary>Shakes when the tool can't be used.</summary>
    UIComponent ViewTransform { get; }

    /// <summary>Pale while the tool is in the player's hand.</summary>
    Image ItemImage { get; }
}
