using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>A place on the mill's shelf. A tap or a sweep takes the feed that stands there.</summary>
public sealed class ManufactureReadyItemView : UIComponent, IDataView<ManufactureReadyItemView.Data>
{
    readonly Panel _sack;
    readonly Image _feed = new() { KeepsAspect = true, Rect = { Size = new(156) } };
    readonly Badge _amount = new("", Tone.Leaf, 24) { Rect = { Position = new(46, 68) } };

    public ManufactureReadyItemView()
    {
        Rect.Size = new(136, 200);
        _feed.Object.Add(new Button { Clicked = () => Clicked?.Invoke(this) });
        _sack = new() { Rect = { Position = new(0, -28) }, Children = [_feed, _amount] };
        Children = [new ShapeImage { Shape = new PlateShape(Palette.Crust.Fade(.45f), 8), TakesPointers = false, Rect = { Anchor = Anchor.Bottom, Position = new(0, 0), Size = new(90, 16) } }, _sack];
    }

    /// <param name="Goods">What stands there; null when the place is free.</param>
    /// <param name="Index">Which place it is.</param>
    /// <param name="IsHidden">It is still on its way from the stones, or was just taken.</param>
    public readonly record struct Data(ItemStack[]? Goods, int Index, bool IsHidden);

    public Action<ManufactureReadyItemView>? Clicked { get; init; }

    public Data Content { get; private set; }

    /// <summary>There is something to take.</summary>
    public bool IsReady => Content.Goods != null && _sack.Object.Active;

    public void SetData(Data data)
    {
        Content = data;
        _sack.Object.Active = data is { Goods: not null, IsHidden: false };
        if (data.Goods is not { } goods)
            return;
        _feed.Sprite = App.Assets.Get<Sprite>(goods[0].GetIcon());
        _amount.Text = $"{goods[0].amount}";
    }

    public void HideItem() => _sack.Object.Active = false;

    /// <summary>It has arrived.</summary>
    public void ShowItem()
    {
        _sack.Object.Active = Content.Goods != null;
        _sack.Pulse();
    }
}
