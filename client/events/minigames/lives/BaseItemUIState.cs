using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Shows one way to get an item, such as a purchase or a rewarded video, with the amount and the button for it.</summary>
public abstract class BaseItemUIState : UIComponent
{
    readonly ShapeImage _card = new() { Shape = new BlockShape(Palette.Card, 26, 7), TakesPointers = false };
    readonly ShapeImage _plate = new() { Shape = new PlateShape(Color.Hex(0xFFF0C9), 92), TakesPointers = false };
    readonly Label _lifeCountArea = Lettering.Outlined("", 44, Tone.Honey.Ink);
    readonly NestedLock _buyButtonLock;
    Amount? _gain;

    protected BaseItemUIState(Tone tone)
    {
        BuyButton = new(tone) { FontSize = 36, IgnoresDoubleClicks = true, Clicked = () => BuyLife().Forget() };
        _buyButtonLock = new(_ => UpdateButton());
        With = [_card];
        Rect.Size = ItemUIView.Size;
        this.Add(
            _plate.Around(140, 128, 184, 184), IconArea.Around(140, 122, 164, 164), _lifeCountArea.Around(140, 232), BuyButton.Around(140, 326, 260, 84));
    }

    public BlockButton BuyButton { get; }

    protected Image IconArea { get; } = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>Whether the item can be obtained now. Otherwise the button is disabled.</summary>
    protected bool CanBuy
    {
        get;
        set
        {
            field = value;
            UpdateButton();
        }
    } = true;

    /// <summary>The amount that the player gets.</summary>
    public int Count
    {
        get;
        protected set
        {
            field = value;
            _lifeCountArea.Localized(GlobalKeys.XValueMerged[value]);
            _gain?.Text = $"+{value:N0}";
        }
    }

    public abstract void SetData(LifeUIStateData data);

    /// <summary>Shows the item on a plate instead of a card. Used for food, which the player eats to get something else, such as energy.</summary>
    /// <param name="icon">The icon of what the player gets for eating the food.</param>
    public void PutOnPlate(string icon)
    {
        _card.Enabled = _lifeCountArea.Object.Active = false;
        this.Add(new Pill(54, _gain = new(icon, $"+{Count:N0}", 32)).Around(140, 226));
        _plate.Shape = new PlateShape(Palette.White, 112) { HasShadow = true, Line = (Palette.Biscuit, 4) };
        _plate.Around(140, 126, 224, 224);
    }

    /// <summary>Hides the card, the item and its amount, for screens that show the item in their own way.</summary>
    public void ShowOnlyButton()
    {
        _card.Enabled = false;
        _plate.Object.Active = IconArea.Object.Active = _lifeCountArea.Object.Active = false;
    }

    public LockInstance LockBuyButton() => _buyButtonLock.Lock();

    protected abstract Task OnBuyLifeClick();

    async Task BuyLife()
    {
        if (_buyButtonLock.Locked)
            return;
        using var busy = LockBuyButton();
        await OnBuyLifeClick();
    }

    /// <summary>Shows the items that the player has got.</summary>
    protected static Task ShowRewards(IEnumerable<ItemStack> rewards) => ScreenController.Screen<SuccessBuyScreen>().Show(rewards).WaitForClose();

    void UpdateButton() => BuyButton.Interactable = CanBuy && !_buyButtonLock.Locked;
}
