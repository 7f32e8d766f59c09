/*
 * Fills a square with one image; an icon is first turned into its sprite and then takes the same
 * path as a sprite.
 */
namespace Corvane.Gui;

/// <summary>Shows an icon without a text.</summary>
public class SimpleIconView : UIComponent, IDataView<Icon>, IDataView<Sprite?>
{
    public SimpleIconView(float size = 84)
    {
        // A sprite that isn't square keeps its proportions inside the square.
        image = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Rect.Size = new(size);
        Children = [image];
    }

    public Image image { get; }

    public void SetData(Icon data) => SetData(data.GetSprite());

    public void SetData(Sprite? data) => image.Show(data);
}
