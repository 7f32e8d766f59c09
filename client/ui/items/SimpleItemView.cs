using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A picture with a text beside or below it.</summary>
public class SimpleItemView : UIComponent, IDataView<(Sprite? Icon, LString Text)>, IDataView<Sprite?>, IDataView<Icon>
{
    /// <summary>Takes the parts from a view that builds its tree itself. Each may be missing.</summary>
    protected SimpleItemView(Image? icon, LText? count) => (this.icon, this.count) = (icon, count);

    /// <param name="size">Of the picture: 46 in a line of text, 84 and more when it stands alone.</param>
    /// <param name="below">The text stands below the picture.</param>
    public SimpleItemView(float size = 46, bool below = false) : this(CreateIcon(size), new LText(Lettering.Plain("", MathF.Max(24, below ? size * .36f : size * .65f))))
    {
        With = [below ? new Column { Align = new(.5f) } : new Row { Align = new(0, .5f), Gap = size * .1f }];
        Children = [icon!, count!];
    }

    public Image? icon { get; }

    public LText? count { get; }

    public virtual void SetData((Sprite? Icon, LString Text) data)
    {
        SetData(data.Icon);
        count?.text = data.Text;
    }

    /// <summary>Without a picture there is no gap either.</summary>
    public virtual void SetData(Sprite? sprite)
    {
        icon?.Object.Active = sprite != null;
        icon?.Sprite = sprite;
    }

    public virtual void SetData(Icon data) => SetData(data.GetSprite());

    protected static Image CreateIcon(float size) => new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(size) } };
}
