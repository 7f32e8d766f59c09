namespace Corvane.Gui.Shell;

/// <summary>Cards with what the player has got, in rows of about the same length. The more there are, the smaller they get.</summary>
public sealed class AwardCards : SimpleList
{
    /// <summary>At their full size.</summary>
    const int MostInRow = 5, MostRows = 2;

    const float Gap = 22;

    readonly Grid _places = new() { CellSize = AwardCard.Size, Gap = new(Gap) };
    FakeStack? _held;

    public AwardCards()
    {
        prefab = () => new AwardCard();
        With = [_places];
    }

    public void Show(ICollection<ItemStack> stacks)
    {
        stacks = [.. stacks.Useful()];
        SetData(stacks);
        float scale = 1;
        int rows = Rows(1);
        while (rows * scale > MostRows)
            rows = Rows(scale *= .85f);
        int columns = (stacks.Count + rows - 1) / rows;
        _places.Columns = Math.Max(1, columns);
        Rect.Size = stacks.Count > 0 ? new Vector2(columns, rows) * (AwardCard.Size + new Vector2(Gap)) - new Vector2(Gap) : default;
        Object.Scale = new(scale);

        int Rows(float scale) => Math.Max(1, (int)MathF.Ceiling(stacks.Count / MathF.Floor(MostInRow / scale)));
    }

    /// <summary>Shows what the wallet has got already. Counters leave it out until it flies to them.</summary>
    /// <param name="stacks">All of it.</param>
    /// <param name="held">The same, if they leave it out already.</param>
    public void Hold(ICollection<ItemStack> stacks, FakeStack? held = null)
    {
        Show(stacks);
        _held?.Dispose();
        _held = held ?? new FakeStack([.. stacks]).Fly();
    }

    /// <summary>They fly to their counters.</summary>
    public void Drop()
    {
        _held?.Dispose();
        _held = null;
        foreach (var card in Elements<AwardCard>())
            DropSystem.DropFrom(card.Rect, [card.Data]);
    }
}
