using Corvane.Gui.Spending;

namespace Corvane.Gui.Town;

/// <summary>Icons with the unmet requirements of a district and the items that it costs, in the upper part of a card.</summary>
sealed class DistrictNeeds : UIComponent
{
    const float Gap = 18, Margin = 30;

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
        if (count <= 3)
        {
            float available = (_width - 2 * Margin - Gap * (count - 1)) / count;
            this.Add(new Row { Gap = Gap, Children = [.. CreateIcons(missing, goods, MathF.Min(150, available))] });
            this.On(Anchor.Top, y: 120);
            return;
        }
        // In one row, four icons would be so small that the numbers below them overlap.
        var icons = CreateIcons(missing, goods, size: 104);
        foreach (var row in icons.Chunk((count + 1) / 2))
            this.Add(new Row { Gap = 64, Children = [.. row] });
        this.On(Anchor.Top, y: 146);
    }

    static UIComponent[] CreateIcons(Requirement[] missing, ItemStack[] goods, float size) =>
    [
        .. missing.Select(requirement => Fill(new NeedRequirement(size), requirement)),
        .. goods.Select(good => Fill(new NeedItemStackFull(size), good))
    ];

    static T Fill<T, TData>(T icon, TData data) where T : UIComponent, IDataView<TData>
    {
        icon.SetData(data);
        return icon;
    }
}
