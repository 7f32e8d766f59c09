using Corvane.Gui.Spending;

namespace Corvane.Gui.Town;

/// <summary>Icons with the unmet requirements of a district and the items that it costs. They are as large as the card allows.</summary>
sealed class DistrictNeeds : UIComponent
{
    const float Gap = 18;

    /// <summary>The size of icons in two rows, and their maximum size in one row.</summary>
    const float SmallIcon = 104, LargeIcon = 150;

    readonly float _width;

    /// <param name="width">The width of the card.</param>
    public DistrictNeeds(float width)
    {
        _width = width;
        With = [new Column { Gap = 30, Align = new(.5f) }];
    }

    public void Show(Requirement[] missing, ItemStack[] goods)
    {
        Object.DestroyChildren();
        int count = missing.Length + goods.Length;
        // In one row, four icons would be so small that the numbers below them overlap.
        bool hasTwoRows = count > 3;
        float size = hasTwoRows ? SmallIcon : MathF.Min(LargeIcon, (_width - 60 - Gap * (count - 1)) / count);
        this.Sized(height: 160).In(Anchor.FillTop, new(0, hasTwoRows ? 66 : 40, 0, 0));
        UIComponent[] tiles =
        [
            .. missing.Select(requirement => Fill(new NeedRequirement(size), requirement)),
            .. goods.Select(good => Fill(new NeedItemStackFull(size), good))
        ];
        foreach (var row in tiles.Chunk(hasTwoRows ? (count + 1) / 2 : 3))
            this.Add(new Row { Gap = hasTwoRows ? 64 : Gap, Align = new(.5f), Children = [.. row.Select(tile => tile.Object)] }.Sized(_width, size));
    }

    static T Fill<T, TData>(T tile, TData data) where T : UIComponent, IDataView<TData>
    {
        tile.SetData(data);
        return tile;
    }
}
