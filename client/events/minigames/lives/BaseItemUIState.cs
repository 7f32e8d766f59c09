using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/>: one way to get an item, with the amount and the button for it.</summary>
/// <remarks>In all names here, a life is the item that the shop offers, even if it is something else, such as energy.</remarks>
public abstract class BaseItemUIState : UIComponent
{
    /// <summary>The distance from the lower edge of the card to the centre of the button, in UI units.</summary>
    protected const float ButtonY = 64;

    readonly NestedLock _buyButtonLock;

    /// <summary>What the player gets for eating the item. Null if it isn't food.</summary>
    readonly Pill? _gain;

    /// <summary>The picture of the item, on a card or a plate.</summary>
    readonly Panel _picture;
    readonly Label _lifeCountArea;

    /// <param name="tone">The colour of the button.</param>
    /// <param name="foodFor">If the item is food, the icon of what the player gets for eating it, such as energy. Otherwise null.</param>
    protected BaseItemUIState(Tone tone, string? foodFor)
    {
        BuyButton = new(tone) { FontSize = 36, IgnoresDoubleClicks = true, Clicked = () => BuyLife().Forget() };
        _buyButtonLock = new(_ => UpdateButton());
        var gain = foodFor == null ? null : new Amount(foodFor, "", 32);
        _gain = gain == null ? null : new Pill(54, gain).On(Anchor.Top, y: 226);
        _lifeCountArea = gain?.Label ?? Lettering.Outlined("", 44, Tone.Honey.Ink);
        _picture = gain == null ? CreateCard() : CreatePlate();
        Rect.Size = ItemUIView.Size;
        Children = [_picture.In(Anchor.Fill), BuyButton.Sized(260, 84).On(Anchor.Bottom, y: ButtonY)];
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

    /// <summary>The amount of the item that the player gets.</summary>
    public int Count
    {
        get;
        protected set
        {
            field = value;
            _lifeCountArea.Localized(_gain != null ? (LString)$"+{value:N0}" : GlobalKeys.XValueMerged[value]);
        }
    }

    /// <summary>Shows one way to get the item. Subclasses set the icon, the <see cref="Count"/>, and the text or price on the button.</summary>
    public abstract void SetData(LifeUIStateData data);

    /// <summary>Updates the price, if any. It shows whether the player can pay it, so it depends on the wallet.</summary>
    public virtual void ShowCost() { }

    /// <summary>Hides the card with the item and its amount, for screens that show them in their own way.</summary>
    public void ShowOnlyButton() => _picture.Object.Active = false;

    /// <summary>Disables the button until the result is disposed.</summary>
    public LockInstance LockBuyButton() => _buyButtonLock.Lock();

    /// <summary>Gets the item for the player, for example by a purchase. The button is disabled until the task completes.</summary>
    protected abstract Task OnBuyLifeClick();

    protected static Task ShowRewards(IEnumerable<ItemStack> rewards) => ScreenController.Screen<SuccessBuyScreen>().Show(rewards).WaitForClose();

    /// <summary>Adds the gain last, in front of the parts of subclasses, such as a countdown.</summary>
    protected override void OnCreate()
    {
        if (_gain != null)
            this.Add(_gain);
    }

    async Task BuyLife()
    {
        using var busy = LockBuyButton();
        await OnBuyLifeClick();
    }

    void UpdateButton() => BuyButton.Interactable = CanBuy && !_buyButtonLock.Locked;

    Panel CreateCard() => new()
    {
        With = [new BlockShape(Palette.Card, 26, 7).Drawn()],
        Children =
        [
            new PlateShape(Color.Hex(0xFFF0C9), 92).Drawn().Sized(184, 184).On(Anchor.Top, y: 128),
            IconArea.Sized(164, 164).On(Anchor.Top, y: 122),
            _lifeCountArea.On(Anchor.Top, y: 232)
        ]
    };

    /// <summary>Creates a plate with food on it, instead of a card.</summary>
    Panel CreatePlate() => new()
    {
        Children =
        [
            new PlateShape(Palette.White, 112) { HasShadow = true, Line = (Palette.Biscuit, 4) }.Drawn().Sized(224, 224).On(Anchor.Top, y: 126),
            IconArea.Sized(164, 164).On(Anchor.Top, y: 122)
        ]
    };
}
