namespace Corvane.Gui;

/// <summary>The sky and the grass of the loading screen. They need no fonts or pictures, so they are visible from the first frame.</summary>
sealed class LoadingBackdrop : UIComponent
{
    public LoadingBackdrop()
    {
        this.In(Anchor.Fill);
        With = [new Image { Color = Color.Hex(0xBFE6F2) }];
        Children =
        [
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xE4F4EA), 900) }.Sized(1800, 1800).On(Anchor.Bottom, y: 380),
            new Image { Color = Color.Hex(0x84B84F), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 360) } },
        ];
    }

    /// <summary>Shows only the sky and the grass, until the caller destroys the result.</summary>
    public static UIComponent Show() => App.Scenes.Persistent.Add(new Panel { With = [KitCanvas.Create()], Children = [new LoadingBackdrop()] });
}
