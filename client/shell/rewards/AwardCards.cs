namespace Corvane.Gui.Shell;

/// <summary>Shows rewards as cards, in rows of about the same length. The more rewards there are, the smaller the cards.</summary>
/// <remarks>Call <see cref="Hold"/> and later <see cref="Drop"/> for rewards that fly to the counters, and <see cref="Show"/> for others.</remarks>
public sealed class AwardCards : SimpleList
{
    /// <summary>The numbers of cards in a row and of rows that fit at full size.</summary>
    const int MostInRow = 5, MostRows = 2;

    const float Gap = 22;

    readonly Grid _grid = new() { CellSize = AwardCard.Size, Gap = new(Gap) };

    /// <summary>The rewards that counters leave out until <see cref="Drop"/> is called, otherwise null.</summary>
    FakeStack? _held;

    public AwardCards()
    {
        prefab = () => new AwardCard();
        With = [_grid];
    }

    /// <summary>Shows rewards, and adapts the size and the scale of this object to their number.</summary>
    public void Show(ICollection<ItemStack> stacks)
    {
        SetData(stacks.WithoutUselessExperience());
        float scale = 1;
        // Shrink the cards until all rows fit.
        while (GetRows(scale) * scale > MostRows)
            scale *= .85f;
        int rows = GetRows(scale), columns = (itemsCount + rows - 1) / rows;
        _grid.Columns = Math.Max(1, columns);
        Rect.Size = itemsCount > 0 ? new Vector2(columns, rows) * (AwardCard.Size + new Vector2(Gap)) - new Vector2(Gap) : default;
        Object.Scale = new(scale);
    }

    /// <summary>Shows rewards that the player already has, but keeps them out of the counters until <see cref="Drop"/> is called.</summary>
    /// <param name="held">The same rewards, if the caller has already called <see cref="FakeStack.Fly"/> for them. Otherwise null.</param>
    public void Hold(ICollection<ItemStack> stacks, FakeStack? held = null)
    {
        Show(stacks);
        _held?.Dispose();
        _held = held ?? new FakeStack([.. stacks]).Fly();
    }

    /// <summary>Lets the rewards fly from their cards to the counters. Called when the screen closes.</summary>
    public void Drop()
    {
        Utils.Take(ref _held)?.Dispose();
        foreach (var card in Elements<AwardCard>())
            DropSystem.DropFrom(card.Rect, [card.Data]);
    }

    /// <summary>Returns how many rows the cards need at a scale. The smaller they are, the more fit in a row.</summary>
    int GetRows(float scale) => Math.Max(1, (int)MathF.Ceiling(itemsCount / MathF.Floor(MostInRow / scale)));
}
