namespace Corvane.Gui.Services;

/// <summary>Asks whether to cancel a purchase, because the store doesn't answer. The result is true if the player cancels the purchase.</summary>
public sealed class ApprovePurchaseCancelScreen : PopupScreen, IScreenSetup
{
    /// <summary>The width of the shelf, and of the text and the buttons below it, in UI units.</summary>
    const float Shelf = 640;

    /// <summary>The height at which the shelf holds its products, from the top of the cabinet, in UI units.</summary>
    const float Board = 176;

    /// <summary>How far the picture of the product moves up to the shelf when the player cancels the purchase, in UI units.</summary>
    const float PutBackDistance = 248;

    static readonly Lkey PutItBack = "Put it back?";
    static readonly Lkey NothingPaid = "Nothing has been paid yet.";
    static readonly Lkey Yes = "Put it back";
    static readonly Lkey GoOn = "Go on";

    /// <summary>The shopkeeper. The icon is shown until <see cref="Setup"/> has loaded the whole figure.</summary>
    readonly Figure _keeper = new Figure(App.Assets.Get<Sprite>("jeff"), 560).OnFoot(222, 700);
    readonly Image _crate = Icons.Image("cashCrate", 190);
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
                Children = [CreateCabinet().Sized(Shelf, 440), Lettering.Sentence("", 33).Localized(NothingPaid).Centred().Sized(Shelf, 56), answers]
            }.In(Anchor.TopRight, new(0, 74, 36, 0)));
    }

    public BlockButton YesButton { get; }

    public BlockButton GoOnButton { get; }

    public async Task Setup()
    {
        _arrow.Object.Active = true;
        _crate.Rect.Shift = default;
        _keeper.Person = await App.Assets.LoadAsync<Sprite>("jeffFigure");
    }

    /// <summary>Creates a shelf with products. The product that the player wanted to buy is below its free place.</summary>
    Panel CreateCabinet()
    {
        var gap = new PlateShape(Palette.White.Fade(.25f), 24) { Line = (Palette.White, 5), IsDashed = true };
        var cabinet = new Panel { With = [new ShelfShape([Board]).Drawn()] };
        cabinet.Add(
            Icons.Image("cashSack", 176).Around(126, 106),
            // The chest consists of two pictures: its front covers the diamonds in it.
            Icons.Image("cashChest", 190).Around(514, 100),
            Icons.Image("cashChestFront", 190).Around(514, 100),
            gap.Drawn().Around(Shelf / 2, 96, 150, 140),
            _arrow.Around(Shelf / 2, 232, 60, 60),
            _crate.Around(Shelf / 2, 96 + PutBackDistance));
        return cabinet;
    }

    /// <summary>Moves the picture of the product back to its shelf, then closes the screen, which cancels the purchase.</summary>
    async Task PutBack()
    {
        using (Lock())
        {
            _arrow.Object.Active = false;
            await _crate.Animate(0, 1, .35f, Lift, Ease.InOutSine).InRealTime().Ended;
        }
        CloseWithResult(true);
    }

    /// <param name="progress">0 before the movement, 1 at its end. The picture moves in an arc that ends on the shelf.</param>
    void Lift(float progress) => _crate.Rect.Shift = new(0, PutBackDistance * progress + 60 * MathF.Sin(progress * MathF.PI));
}
