namespace Corvane.Gui.Farm;

/// <summary>A tile that shows a tool. The player can drag the tool to where it is used.</summary>
public interface IProductionItemView
{
    IProductionTool? Tool { get; }

    /// <summary>The part that shakes if the player can't use the tool.</summary>
    UIComponent ViewTransform { get; }

    /// <summary>The picture of the tool. It is pale while the player is dragging the tool.</summary>
    Image ItemImage { get; }
}
