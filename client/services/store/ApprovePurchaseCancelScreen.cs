using Corvane.Kit;

namespace Corvane.Gui.Services;

/// <summary>Asks whether to cancel a purchase, because the store doesn't answer. The result is true if the player cancels the purchase.</summary>
public sealed class ApprovePurchaseCancelScreen : UIScreen<bool>, IScreenSetup
{
    const float Width = 1160, Height = 760, Shelf = 640;

    /// <summary>The left edge of the picture of the shelf and of the buttons below it, in UI units.</summary>
    const float Left = Width - 28 - Shelf - 36;

    /// <summary>How far the picture of the product moves up to the shelf when the player cancels the purchase, in UI units.</summary>
    const float PutBackDistance = 248;

    static readonly Lkey PutItBack = "Put it back?";
    static readonly Lkey NothingPaid = "Nothing has been paid yet.";
    static readonly Lkey Yes = "Put it back";
    static readonly Lkey GoOn = "Go on";

    readonly Figure _keeper = new Figure(App.Assets.Get<Sprite>("jeff"), 560).OnFoot(222, 700);
    readonly Image _crate = Icons.Image("cashCrate", 190);
    readonly Glyph _arrow = new("up", 60);

    public ApprovePurchaseCancelScreen()
    {
        var popup = new Popup("", Width, Height) { Closing = Close };
        popup.Board.Localized(PutItBack);
        YesButton = new BlockButton(Tone.Milk, radius: 28) { FontSize = 38, Clicked = () => PutBack().Forget() }.Localized(Yes);
        GoOnButton = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 44, Clicked = Close }.Localized(GoOn);
        popup.Content.Add(
            _keeper,
            CreateCabinet().At(Left, 74, Shelf, 440),
            Lettering.Sentence("", 33).Localized(NothingPaid).Centred().Around(Left + Shelf / 2, 556, Shelf, 56),
            YesButton.At(Left, 598, 300, 108),
            GoOnButton.At(Left + Shelf - 320, 598, 320, 108));
        Children = [popup];
    }

    public BlockButton YesButton { get; }

    public BlockButton GoOnButton { get; }

    public async Task Setup()
    {
        _arrow.Object.Active = true;
        _crate.Rect.Shift = default;
        _keeper.Person = await App.Assets.LoadAsync<Sprite>("jeffFigure");
    }

    Panel CreateCabinet()
    {
        var cabinet = new Panel { With = [new ShapeImage { Shape = new ShelfShape([176]), TakesPointers = false }] };
        cabinet.Add(
            Icons.Image("cashSack", 176).Around(126, 106),
            Icons.Image("cashChest", 190).Around(514, 100),
            Icons.Image("cashChestFront", 190).Around(514, 100),
            new Panel
            {
                With =
                [
                    new ShapeImage
                    {
                        Shape = new PlateShape(Palette.White.Fade(.25f), 24) { Line = (Palette.White, 5), IsDashed = true },
                        TakesPointers = false
                    }
                ]
            }.Around(320, 96, 150, 140),
            _arrow.Around(320, 232, 60, 60),
            _crate.Around(320, 344));
        return cabinet;
    }

    /// <summary>Moves the picture of the product back to its shelf, then closes the screen, which cancels the purchase.</summary>
    async Task PutBack()
    {
        using (Lock())
        {
            _arrow.Object.Active = false;
            await _crate.Animate(0, 1, .35f, time => _crate.Rect.Shift = new(0, PutBackDistance * time + 60 * MathF.Sin(time * MathF.PI)), Ease.InOutSine)
                .InRealTime().Ended;
        }
        CloseWithResult(true);
    }
}
