using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Sky and grass of the loading screen. They need neither fonts nor pictures, so they are there from the first frame.</summary>
sealed class LoadingBackdrop : UIComponent
{
    public LoadingBackdrop()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new Image { Color = Color.Hex(0xBFE6F2) }];
        Children =
        [
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xE4F4EA), 900), Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 380), Size = new(1800) } },
            new Image { Color = Color.Hex(0x84B84F), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 360) } },
        ];
    }

    /// <summary>Alone, until the result is destroyed.</summary>
    public static UIComponent Show() => App.Scenes.Persistent.Add(new Panel { With = [KitCanvas.Create()], Children = [new LoadingBackdrop()] });
}
