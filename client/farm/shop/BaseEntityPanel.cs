namespace Corvane.Gui.Farm;

/// <summary>The base class for the layers of a shop card. Each layer covers the whole card, and is visible only if it has something to show.</summary>
public abstract class BaseEntityPanel : UIComponent
{
    protected BaseEntityPanel() => this.In(Anchor.Fill);

    public abstract void SetData(ShopEntityItemView card);

    protected static LString GetTitle(ShopEntityItemView card) =>
        card.PlayerData.caption is { EmptyKey: false } caption ? caption : (LString)card.PlayerData.name;

    protected static LText NewTitle(Color? color = null) =>
        new(Lettering.Plain("", 28, color).Shrinking(20)) { Rect = { Anchor = Anchor.FillBottom, Size = new(-24, 37), Position = new(0, 99) } };

    protected static T AtLowerEdge<T>(T block) where T : UIComponent => block.Sized(height: 70).In(Anchor.FillBottom, new(18, 0, 18, 21));
}
