namespace Corvane.Gui.Services;

/// <summary>Asks whether to cancel a purchase, because the store doesn't answer. The result is true if the player cancels the purchase.</summary>
/// <remarks>A picture shows a shelf with products, and below it the one that the player has taken. To cancel means to put it back.</remarks>
public sealed class ApprovePurchaseCancelScreen : PopupScreen, IScreenSetup
{
    // The title, the note below the picture, and the two answers.
    static readonly Lkey PutItBack = "Put it back?";
    static readonly Lkey NothingPaid = "Nothing has been paid yet.";
    static readonly Lkey Yes = "Put it back";
    static readonly Lkey GoOn = "Go on";

    /// <summary>The width of the picture, and of the text and the buttons below it, in UI units.</summary>
    const float Width = 640;

    /// <summary>The heights of the free place on the shelf, of the shelf's board and of the product, in UI units from the top of the picture.</summary>
    const float PlaceY = 96, BoardY = 176, ProductY = 344;

    /// <summary>The shopkeeper. Only his icon is available at once, so <see cref="Setup"/> loads the whole figure.</summary>
    readonly Figure _keeper = new Figure(App.Assets.Get<Sprite>("jeff"), 560).OnFoot(222, 700);
    readonly Image _product = Icons.Image("cashCrate", 190);
    readonly Glyph _arrow = new("up", 60);

    public ApprovePurchaseCancelScreen() : base(PutItBack, 1160, 760)
    {
        YesButton = new BlockButton(Tone.Milk, radius: 28) { FontSize = 38, Clicked = () => PutBack().Forget() }.Localized(Yes);
        GoOnButton = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 44, Clicked = Close }.Localized(GoOn);
        var answers = new Row { Gap = 20, Children = [YesButton.Sized(300, 108), GoOnButton.Sized(320, 108)] };
        Content.Add(
            _keeper,
            new Column
            {
                Gap = 14,
                Children = [CreatePicture().Sized(Width, 440), Lettering.Sentence("", 33).Localized(NothingPaid).Centred().Sized(Width, 56), answers]
            }.In(Anchor.TopRight, new(0, 74, 36, 0)));
    }

    public BlockButton YesButton { get; }

    public BlockButton GoOnButton { get; }

    public async Task Setup()
    {
        _arrow.Object.Active = true;
        _product.Rect.Shift = default;
        _keeper.Person = await App.Assets.LoadAsync<Sprite>("jeffFigure");
    }

    Panel CreatePicture()
    {
        var place = new PlateShape(Palette.White.Fade(.25f), 24) { Line = (Palette.White, 5), IsDashed = true };
        var picture = new Panel { With = [new ShelfShape([BoardY]).Drawn()] };
        picture.Add(
            Icons.Image("cashSack", 176).Around(126, 106),
            // The chest consists of two pictures: its front covers the diamonds in it.
            Icons.Image("cashChest", 190).Around(514, 100),
            Icons.Image("cashChestFront", 190).Around(514, 100),
            place.Drawn().Around(Width / 2, PlaceY, 150, 140),
            _arrow.Around(Width / 2, BoardY + 56, 60, 60),
            _product.Around(Width / 2, ProductY));
        return picture;
    }

    /// <summary>Moves the product back to its place, then closes the screen, which cancels the purchase.</summary>
    async Task PutBack()
    {
        using (Lock())
        {
            _arrow.Object.Active = false;
            await _product.Animate(0, 1, .35f, Lift, Ease.InOutSine).InRealTime().Ended;
        }
        CloseWithResult(true);
    }

    /// <summary>Moves the product from below the shelf (0) to its place (1), and most of the way in the first half of the time.</summary>
    void Lift(float progress) => _product.Rect.Shift = new(0, (ProductY - PlaceY) * progress + 60 * MathF.Sin(progress * MathF.PI));
}
