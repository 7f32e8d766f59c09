namespace Corvane.Gui.Farm;

/// <summary>A slot on the shelf of a mill. The player takes its feed with a click or by dragging over it.</summary>
public sealed class ManufactureReadyItemView : UIComponent, IDataView<ManufactureReadyItemView.Data>
{
    public const float Width = 136;

    readonly Panel _sack;
    readonly Image _feed = new() { KeepsAspect = true, Rect = { Size = new(156) } };
    readonly Badge _amount = new("", Tone.Leaf, 24) { Rect = { Position = new(46, 68) } };

    public ManufactureReadyItemView()
    {
        Rect.Size = new(Width, 200);
        _feed.Object.Add(new Button { Clicked = () => Clicked?.Invoke(this) });
        _sack = new() { Rect = { Position = new(0, -28) }, Children = [_feed, _amount] };
        Children = [new PlateShape(Palette.Crust.Fade(.45f), 8).Drawn().Sized(90, 16).In(Anchor.Bottom), _sack];
    }

    /// <param name="Goods">The feed in the slot, or null if the slot is free.</param>
    /// <param name="IsHidden">Whether the feed is invisible, because it is still flying from the mill or the player has just taken it.</param>
    public readonly record struct Data(ItemStack[]? Goods, int Index, bool IsHidden);

    public Action<ManufactureReadyItemView>? Clicked { get; init; }

    public Data Content { get; private set; }

    /// <summary>Whether the player can take feed from the slot. False while the feed is still flying there.</summary>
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

    public void ShowItem()
    {
        _sack.Object.Active = Content.Goods != null;
        _sack.Pulse();
    }
}
