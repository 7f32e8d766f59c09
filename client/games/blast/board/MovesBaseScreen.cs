using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves to a player who has none left in a round. The result contains the moves that the player got.</summary>
public abstract class MovesBaseScreen : UIScreen<ItemStack>, IBlastLevelProvider
{
    protected const float Width = 1130, Height = 690;

    /// <summary>The distance from the left edge of the popup to its texts and buttons, in UI units. To the left of them stands the character Avani.</summary>
    protected const float Left = 420;

    const int MostCups = 5;

    static readonly Lkey Header = "Tea break?", Desc = "No moves left. Every cup brings a new one.";

    readonly Figure _helper = new(App.Assets.Get<Sprite>("avani"), 560);
    readonly Panel _cups = new(), _goals = new() { With = [new Row { Gap = 40, Align = new(.5f) }] };
    readonly Label _movesView = Lettering.Outlined("", 72, Tone.Honey.Ink, Tone.Honey.Light);

    protected MovesBaseScreen()
    {
        Popup.Board.Localized(Header);
        Popup.Closing = Close;
        BuyButton.Clicked = () => OnClickBuy().Forget();
        clickDelay.ExtendsWithClicks = true;
        var tray = new ShapeImage { Shape = new BlockShape(Palette.Wood, 24, 10), TakesPointers = false };
        Popup.Content.Add(
            _helper.OnFoot(206, 612),
            Lettering.Plain("", 29, Palette.Mocha).Localized(Desc).Centred().At(Left, 44, 640, 40),
            tray.At(Left, 232, 640, 36),
            _cups.At(Left, 0, 520, 232),
            _movesView.Around(1002, 172),
            _goals.At(Left, 304, 640, 160),
            BuyButton.At(Left, 510, 640, 110));
        Cash.Rect.Anchor = Anchor.TopRight;
        Cash.Rect.Position = new(-214, -12);
        Children = [Popup, Cash];
    }

    public BlastLevel? Level { get; private set; }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 26) { FontSize = 42, IgnoresDoubleClicks = true }.Localized(GlobalKeys.Buy);

    protected Popup Popup { get; } = new("", Width, Height);

    protected CashCount Cash { get; } = new();

    /// <summary>Does nothing, so that a click outside the popup doesn't end the round.</summary>
    public override void OutsideClick()
    {
    }

    /// <summary>Updates the price, which is red while the player can't afford it. The player may have bought diamonds in the meantime.</summary>
    protected internal override Task OnActivate(bool push)
    {
        ShowCost();
        return base.OnActivate(push);
    }

    protected abstract Task OnClickBuy();

    protected async Task SetLevel(BlastLevel level)
    {
        Level = level;
        ShowCost();
        _movesView.Localized(GlobalKeys.PlusValue[level.MovesBuyAmount]);
        ShowThings(_cups, Enumerable.Range(0, Math.Min(level.MovesBuyAmount, MostCups))
            .Select(i => Icons.Image(level.MovesBuyStack.GetIcon(), 142).Around(70 + i * 96, 176)));
        ShowThings(_goals, BlastProgressView.CreateAll(level, BlastProgressView.Type.Progress, 140));
        _helper.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    protected override void Arrange() => Popup.Object.Scale = new(FitWidth(Width + 60));

    void ShowCost()
    {
        if (Level is { } level)
            BuyButton.ShowCost(level.GetMovesCost());
    }

    static void ShowThings(Panel container, IEnumerable<UIComponent> things)
    {
        container.Object.DestroyChildren();
        container.Add([.. things]);
    }
}
