using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Games;

/// <summary>Sells an item for puzzle boards, such as a rake, during an event. The result tells whether the player has bought it.</summary>
public sealed class BlastEventBuyScreen : PopupScreen, IScreenSetup<(IEventPromoBehavior? promo, ItemStack stack)>
{
    /// <summary>The size of a tile in the picture, in UI units.</summary>
    const float Side = 112;

    readonly Image _itemView = Icons.Image("rake", 300);
    readonly Badge _count = new("", Tone.Sky, 38);
    readonly Label _descriptionText = Lettering.Sentence("", 31).Centred();
    IEventPromoBehavior? _promo;
    ItemStack _resourceStack;
    int _cashCost;

    public BlastEventBuyScreen() : base(title: null, 540, 886)
    {
        BuyButton.Clicked = () => OnClickBuy().Forget();
        var board = CreateBoard();
        board.Add(_itemView.On(Anchor.Center, 116, -78), _count.On(Anchor.Center, 196, -198));
        Content.Add(
            new Column { Gap = 84, Align = new(.5f, 1), Children = [board, _descriptionText.Sized(430, 150)] }.In(Anchor.Top, new(0, 83, 0, 0)),
            BuyButton.Sized(400, 112).In(Anchor.Bottom, new(0, 0, 0, 22)));
        Children = [new CashCount { With = [new FadingPart()] }.In(Anchor.TopRight, new(0, 12, 122, 0))];
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { FontSize = 42 }.Localized(GlobalKeys.Buy);

    /// <param name="offer">The event in which the item is used, and the item with its amount. Without an event, the screen only shows the offer.</param>
    public Task Setup((IEventPromoBehavior? promo, ItemStack stack) offer)
    {
        var stack = offer.stack;
        _promo = offer.promo;
        _resourceStack = stack;
        _cashCost = SharedUtils.GetCashCost(stack);
        var item = stack.BlastExpendableItem;
        Popup.Board.Localized(item.caption);
        _descriptionText.Localized(item.description);
        _itemView.Show(stack.GetIconSprite());
        _count.Localized(GlobalKeys.XValueMerged[stack.amount]);
        ShowCost();
        AnalyticsEvent.OpenResourceBuy([stack], LocationType.BlastMiniGame).ClientTrack();
        return Task.CompletedTask;
    }

    /// <summary>Updates the price, which is red while the player can't afford it. The player may have bought diamonds in the meantime.</summary>
    protected internal override Task OnActivate(bool push)
    {
        ShowCost();
        return base.OnActivate(push);
    }

    void ShowCost() => BuyButton.ShowCost([ItemStack.Cash(_cashCost)]);

    /// <summary>Creates a picture that explains the rake, which removes a single tile: a small board with a dashed outline around one tile.</summary>
    /// <remarks>The rake is the only item that events sell.</remarks>
    static ShapeImage CreateBoard()
    {
        var cells = new Panel();
        AddPiece(cells, PieceShape.Material.Metal, "tin", "##/.#", x: 0, y: 0);
        AddPiece(cells, PieceShape.Material.Paper, "oldNews", "#/#", x: 2, y: 0);
        AddPiece(cells, PieceShape.Material.Metal, "tin", "#", x: 2, y: 2);
        AddPiece(cells, PieceShape.Material.Glass, "bulb", "#./##", x: 0, y: 1);
        cells.Add((new PlateShape(Palette.White.Fade(.3f), 24) { Line = (Palette.White, 7), IsDashed = true }).Drawn().Sized(Side, Side));
        var board = new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7).Drawn().Sized(3 * Side + 20, 3 * Side + 22);
        board.Add(cells.In(Anchor.Fill, new(10, 12, 10, 10)));
        return board;
    }

    /// <summary>Adds a block of equal tiles to the picture.</summary>
    /// <param name="cells">The shape of the block: "#" for a tile, "." for a gap, "/" between rows.</param>
    static void AddPiece(Panel board, PieceShape.Material stuff, string icon, string cells, int x, int y)
    {
        string[] rows = cells.Split('/');
        board.Add(PieceShape.Of(stuff, cells, Side).Drawn().At(x * Side, y * Side, rows[0].Length * Side, rows.Length * Side));
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < rows[row].Length; column++)
                if (rows[row][column] == '#')
                    // The icons are a little above the middle, because the lower edge of a tile takes up some room.
                    board.Add(Icons.Image(icon, 98).Around((x + column + .5f) * Side, (y + row + .5f) * Side - 4));
    }

    async Task OnClickBuy()
    {
        using var busy = Lock();
        var request = new Inventory.Buy { stacks = [_resourceStack], location = LocationType.BlastMiniGame };
        bool isBought = _promo != null && await _promo.Send(request, [ItemStack.Cash(_cashCost)], LocationType.BlastMiniGame);
        CloseWithResult(isBought);
    }
}
