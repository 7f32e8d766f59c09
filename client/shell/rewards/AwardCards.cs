namespace Corvane.Gui.Shell;

/// <summary>Shows rewards as cards, in rows of about the same length. The more rewards there are, the smaller the cards.</summary>
public sealed class AwardCards : SimpleList
{
    /// <summary>The numbers of cards in a row and of rows that fit at full size. If there are more cards, all of them shrink.</summary>
    const int MostInRow = 5, MostRows = 2;

    const float Gap = 22;

    readonly Grid _grid = new() { CellSize = AwardCard.Size, Gap = new(Gap) };
    FakeStack? _held;

    public AwardCards()
    {
        prefab = () => new AwardCard();
        With = [_grid];
    }

    public void Show(ICollection<ItemStack> stacks)
    {
        stacks = [.. stacks.WithoutUselessExperience()];
        SetData(stacks);
        float scale = 1;
        int rows = Rows(1);
        while (rows * scale > MostRows)
            rows = Rows(scale *= .85f);
        int columns = (stacks.Count + rows - 1) / rows;
        _grid.Columns = Math.Max(1, columns);
        Rect.Size = stacks.Count > 0 ? new Vector2(columns, rows) * (AwardCard.Size + new Vector2(Gap)) - new Vector2(Gap) : default;
        Object.Scale = new(scale);

        int Rows(float scale) => Math.Max(1, (int)MathF.Ceiling(stacks.Count / MathF.Floor(MostInRow / scale)));
    }

    /// <summary>Shows rewards that the player already has, but keeps them out of the counters until <see cref="Drop"/> is called.</summary>
    /// <param name="held">The same rewards, if the caller has already called <see cref="FakeStack.Fly"/> for them. Otherwise null.</param>
    public void Hold(ICollection<ItemStack> stacks, FakeStack? held = null)
    {
        Show(stacks);
        _held?.Dispose();
        _held = held ?? new FakeStack([.. stacks]).Fly();
    }

    public void Drop()
    {
        Utils.Take(ref _held)?.Dispose();
        foreach (var card in Elements<AwardCard>())
            DropSystem.DropFrom(card.Rect, [card.Data]);
    }
}
