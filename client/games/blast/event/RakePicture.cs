namespace Corvane.Gui.Games;

/// <summary>Explains the rake, which removes a single tile: a small board with a dashed outline around one tile, and the rake beside it.</summary>
sealed class RakePicture : UIComponent
{
    /// <summary>The size of a tile, in UI units. The board has three rows and three columns.</summary>
    const float Side = 112;

    readonly Image _rake = Icons.Image("rake", 300);
    readonly Badge _count = new("", Tone.Sky, 38);

    public RakePicture()
    {
        With = [new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7).Drawn()];
        this.Sized(3 * Side + 20, 3 * Side + 22);
        var board = new Panel().In(Anchor.Fill, new(10, 12, 10, 10));
        AddPiece(board, PieceShape.Material.Metal, "tin", "##/.#", column: 0, row: 0);
        AddPiece(board, PieceShape.Material.Paper, "oldNews", "#/#", column: 2, row: 0);
        AddPiece(board, PieceShape.Material.Metal, "tin", "#", column: 2, row: 2);
        AddPiece(board, PieceShape.Material.Glass, "bulb", "#./##", column: 0, row: 1);
        // The outline is around the tile in the middle. The rake and its number are further to the lower right, so that this tile stays visible.
        board.Add((new PlateShape(Palette.White.Fade(.3f), 24) { Line = (Palette.White, 7), IsDashed = true }).Drawn().Sized(Side, Side));
        this.Add(board, _rake.On(Anchor.Center, 116, -78), _count.On(Anchor.Center, 196, -198));
    }

    public void Show(ItemStack rakes)
    {
        _rake.Show(rakes.GetIconSprite());
        _count.Localized(GlobalKeys.XValueMerged[rakes.amount]);
    }

    /// <summary>Adds a block of equal tiles.</summary>
    /// <param name="shape">The tiles of the block: "#" for a tile, "." for a gap, "/" between rows.</param>
    static void AddPiece(Panel board, PieceShape.Material stuff, string icon, string shape, int column, int row)
    {
        var piece = new PieceShape(stuff, shape, Side);
        var picture = piece.Drawn().At(column * Side, row * Side, piece.Size.X, piece.Size.Y);
        // The icons are a little above the middle, because the lower edge of a tile takes up some room.
        foreach (var centre in piece.GetCentres())
            picture.Add(Icons.Image(icon, 98).Around(centre.X, centre.Y - 4));
        board.Add(picture);
    }
}
