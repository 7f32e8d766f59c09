using Corvane.Gui.Spending;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves to a player who has none left in a round. The result contains the moves that the player got.</summary>
/// <remarks>Subclasses decide how the player can pay. In their Setup, they call <see cref="SetLevel"/>.</remarks>
public abstract class MovesBaseScreen : PopupScreen<ItemStack>, IBlastLevelProvider, IModalScreen
{
    protected const float Width = 1130;

    /// <summary>The width of everything to the right of the character Avani, and its distance from the right edge of the paper, in UI units.</summary>
    const float ContentWidth = 640, Right = 42;

    const float ButtonHeight = 110;

    /// <summary>The number of cups for which the shelf has room. The label beside them shows how many moves the player really gets.</summary>
    const int MostCups = 5;

    static readonly Lkey Header = "Tea break?", Desc = "No moves left. Every cup brings a new one.";

    /// <summary>Shows the small portrait of Avani until the picture of the whole person is loaded.</summary>
    readonly Figure _helper = new(App.Assets.Get<Sprite>("avani"), 560);

    /// <summary>Cups of tea, one for each offered move.</summary>
    readonly Row _cups = new() { Gap = -46 };

    readonly Row _goals = new() { Gap = 40, Align = new(.5f) };
    readonly Label _movesView = Lettering.Outlined("", 72, Tone.Honey.Ink, Tone.Honey.Light);

    protected MovesBaseScreen() : base(Header, Width, 690)
    {
        BuyButton.Clicked = () => OnClickBuy().Forget();
        ShowAdvButton.Clicked = () => OnClickShowAdv().Forget();
        // The offer opens after the last move, while the player may still be clicking the board. These clicks must not buy anything.
        clickDelay.ExtendsWithClicks = true;
        Content.Add(
            _helper.OnFoot(206, 612),
            CreateOffer().Sized(ContentWidth).In(Anchor.TopRight, new(0, 44, Right, 0)),
            CreateButtons().Sized(ContentWidth, ButtonHeight).In(Anchor.BottomRight, new(0, 0, Right, 30)));
        Children = [Cash.In(Anchor.TopRight, new(0, 12, 214, 0))];
    }

    public BlastLevel? Level { get; private set; }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 26) { FontSize = 42, IgnoresDoubleClicks = true }.Localized(GlobalKeys.Buy);

    /// <summary>The button that offers the moves for a rewarded video.</summary>
    public BlockButton ShowAdvButton { get; } = new BlockButton(Tone.Milk, radius: 26) { Icon = "video", FontSize = 38 }.Localized(GlobalKeys.Watch);

    protected CashCount Cash { get; } = new();

    /// <summary>Updates the price, which is red while the player can't afford it. The player may have bought diamonds in the meantime.</summary>
    protected internal override Task OnActivate(bool push)
    {
        ShowCost();
        return base.OnActivate(push);
    }

    /// <summary>Lets the player pay for the moves. If that succeeds, closes the screen with the moves as its result.</summary>
    protected abstract Task OnClickBuy();

    /// <summary>Shows the video. If the player has watched it to the end, closes the screen with the moves as its result.</summary>
    protected abstract Task OnClickShowAdv();

    /// <summary>Shows the offer for a level. Completes when Avani's picture has loaded, so that the screen doesn't open without it.</summary>
    /// <param name="hasVideo">Whether the player can also get the moves for a rewarded video.</param>
    protected async Task SetLevel(BlastLevel level, bool hasVideo)
    {
        Level = level;
        ShowAdvButton.Object.Active = hasVideo;
        BuyButton.Sized(hasVideo ? 326 : 380, ButtonHeight);
        ShowCost();
        _movesView.Localized(GlobalKeys.PlusValue[level.MovesBuyAmount]);
        int cups = Math.Min(level.MovesBuyAmount, MostCups);
        _cups.Refill(Enumerable.Range(0, cups).Select(_ => Icons.Image(level.MovesBuyStack.GetIcon(), 142)));
        _goals.Refill(BlastProgressView.CreateAll(level, BlastProgressView.Type.Progress, 140));
        _helper.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    /// <summary>Creates the column beside Avani: a sentence, the offered moves and the goals of the round.</summary>
    Column CreateOffer() => new()
    {
        Gap = 36,
        Stretches = true,
        Children =
        [
            Lettering.Plain("", 29, Palette.Mocha).Localized(Desc).Centred().Sized(height: 40),
            CreateShelf().Sized(height: 148),
            _goals.Sized(height: 160)
        ]
    };

    Panel CreateShelf() => new()
    {
        Children =
        [
            new BlockShape(Palette.Wood, 24, 10).Drawn().Sized(height: 36).In(Anchor.FillBottom),
            _cups.In(Anchor.BottomLeft, new(0, 0, 0, 21)),
            _movesView.On(Anchor.TopRight, 58, 52)
        ]
    };

    Row CreateButtons() => new() { Gap = 24, Align = new(.5f), Children = [ShowAdvButton.Sized(290, ButtonHeight), BuyButton] };

    void ShowCost()
    {
        if (Level is { } level)
            BuyButton.ShowCost(level.GetMovesCost());
    }
}
