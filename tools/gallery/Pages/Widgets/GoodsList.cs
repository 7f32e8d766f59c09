namespace Corvane.Gallery;

/// <summary>A long row of cards, some of them wider than others. Clicked cards pulse, and cards can be dragged upwards a little.</summary>
sealed class GoodsList : HorizontalScrollableList<ItemData, GoodsCard>
{
    GoodsCard? _taken;

    public GoodsList(IReadOnlyList<ItemData> items)
    {
        spacing = 16;
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 } }];
        scroll.Rect.Margins = new(14, 0);
        scroll.OnTap = e => GetDragView(e, precise: true, out _)?.Pulse();
        scroll.OnBeginItemDrag = e => _taken = GetDragView(e, precise: false, out _);
        scroll.OnItemDrag = e => _taken?.Rect.Shift = new(0, Math.Clamp((e.Position.Y - e.PressPosition.Y) / Canvas!.ScaleFactor, 0, 40));
        scroll.OnEndItemDrag = _ => _taken?.Rect.Shift = default;
        SetData(items);
    }

    protected override float GetWidth(ItemData item) => item.caption.ToString()!.Length > 12 ? 240 : 190;

    protected override GoodsCard Instantiate() => new();
}
