namespace Corvane.Kit;

/// <summary>A wooden frame with paper inside.</summary>
public class WoodPanel : UIComponent
{
    public WoodPanel(float radius = 44)
    {
        With = [new ShapeImage { Shape = new WoodPanelShape(radius) }];
        Content.Rect.Anchor = Anchor.Fill;
        Content.Rect.Margins = new(WoodPanelShape.Frame, WoodPanelShape.Frame, WoodPanelShape.Frame, WoodPanelShape.Frame + WoodPanelShape.Lip);
        Children = [Content];
    }

    /// <summary>The paper inside the frame. Add the content of the panel to it.</summary>
    public Panel Content { get; } = new();
}
