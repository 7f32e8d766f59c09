namespace Corvane.Gui;

/// <summary>Shows an icon with a text beside or below it.</summary>
public class SimpleItemView : UIComponent, IDataView<(Sprite? Icon, LString Text)>, IDataView<Sprite?>, IDataView<Icon>
{
    /// <param name="size">The size of the icon, in UI units: 46 within a line of text, at least 84 for an icon on its own.</param>
    /// <param name="below">Whether the text is below the icon. Otherwise it is to the right of it.</param>
    public SimpleItemView(float size = 46, bool below = false)
    {
        // Letters smaller than 24 units are hard to read.
        float fontSize = MathF.Max(24, below ? size * .36f : size * .65f);
        icon = CreateIcon(size);
        count = new(Lettering.Plain("", fontSize));
        With = [below ? new Column { Align = new(.5f) } : new Row { Align = new(0, .5f), Gap = size * .1f }];
        Children = [icon, count];
    }

    /// <summary>Creates the view from existing parts, for derived classes that arrange them in another way.</summary>
    protected SimpleItemView(Image icon, LText count) => (this.icon, this.count) = (icon, count);

    public Image icon { get; }

    public LText count { get; }

    public virtual void SetData((Sprite? Icon, LString Text) data)
    {
        SetData(data.Icon);
        count.text = data.Text;
    }

    /// <summary>Shows an icon, and leaves the text as it is. Null hides the icon, so that it takes up no space.</summary>
    public virtual void SetData(Sprite? sprite)
    {
        icon.Object.Active = sprite != null;
        icon.Sprite = sprite;
    }

    public virtual void SetData(Icon data) => SetData(data.GetSprite());

    protected static Image CreateIcon(float size) => new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(size) } };
}
