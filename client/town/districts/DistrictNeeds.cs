using Corvane.Gui.Spending;

namespace Corvane.Gui.Town;

/// <summary>A card with the unmet requirements of a district and the items that it costs, and a button below them.</summary>
sealed class DistrictNeeds : UIComponent
{
    readonly Column _icons = new() { Gap = 30, Align = new(.5f) };
    readonly Label _note = Lettering.Plain("", 32).Centred();

    /// <param name="width">The width of the card, in UI units.</param>
    /// <param name="buttons">The buttons, which are all in the same place. The caller decides which one is visible.</param>
    public DistrictNeeds(float width, params ReadOnlySpan<BlockButton> buttons)
    {
        this.Sized(width, 446);
        With = [new BlockShape(Palette.Card, 28, 8).Drawn()];
        Children = [_icons, _note.Sized(height: 60)];
        foreach (var button in buttons)
            this.Add(button.Sized(height: 112).In(Anchor.FillBottom, new(28, 0, 28, 34)));
    }

    /// <summary>A text between the icons and the button. Null for none.</summary>
    public LString? Note { set => _note.Localized(value); }

    /// <summary>Shows an icon for each requirement and each item, in one or two rows.</summary>
    public void Show(Requirement[] missing, ItemStack[] goods)
    {
        const float gapInRow = 18, margin = 30;
        int count = missing.Length + goods.Length;
        // Three icons fill a row. More of them would be so small that the numbers below them overlap, so they get a second row.
        (int columns, float size, float gap, float centerY) = count switch
        {
            < 3 => (3, 150, gapInRow, 120),
            3 => (3, (Rect.Size.X - 2 * margin - 2 * gapInRow) / 3, gapInRow, 120),
            _ => ((count + 1) / 2, 104, 64, 146),
        };
        UIComponent[] icons =
        [
            .. missing.Select(requirement => Fill(new NeedRequirement(size), requirement)),
            .. goods.Select(good => Fill(new NeedItemStackFull(size), good))
        ];
        _icons.Refill(icons.Chunk(columns).Select(row => new Row { Gap = gap, Children = [.. row] }));
        _icons.On(Anchor.Top, y: centerY);
        // Without any icons, the text moves up into their place.
        _note.In(Anchor.FillTop, new(24, count > 0 ? 234 : 130, 24, 0));
    }

    static T Fill<T, TData>(T icon, TData data) where T : UIComponent, IDataView<TData>
    {
        icon.SetData(data);
        return icon;
    }
}
