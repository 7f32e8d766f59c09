using Rarity = Corvane.CitySurpriseDecorSlotData.Rarity;

namespace Corvane.Gui.Trade;

/// <summary>The card of a chest in the architecture bureau, with a drawing of a decoration that the chest can contain.</summary>
public sealed class BureauItemView : UIComponent, IDataView<SurpriseDecorChest>
{
    public const float Width = 428, Height = 720;

    static readonly Lkey OnlyDuplicates = "You have all of these";
    static readonly Lkey NothingYet = "Its decorations come later";

    static readonly LkeyCollection<Rarity> Rarities = new()
    {
        { Rarity.Common, "Common" },
        { Rarity.Rare, "Rare" },
        { Rarity.Unique, "Unique" },
        { Rarity.Gorgeous, "Gorgeous" },
    };

    /// <summary>The colour of each rarity. The indices are the values of the enum, which never change.</summary>
    static readonly Tone[] RarityTones = [Tone.Leaf, Tone.Sky, Tone.Honey, Tone.Berry];

    readonly ShapeImage _card = new();
    readonly ShapeImage _sheet = new() { TakesPointers = false };
    readonly ShapeImage _rarityBack = new() { TakesPointers = false };
    readonly Label _rarity = Lettering.Outlined("", 30), _chestName = Lettering.Plain("", 36), _note = Lettering.Outlined("", 28).Centred();
    readonly Image _chestImage = new() { KeepsAspect = true, TakesPointers = false };

    public BureauItemView()
    {
        BuyChestButton = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 46, IgnoresDoubleClicks = true, Clicked = () => Screen.BuyChest(this).Forget() };
        TipButton = new(Tone.Sky, "info", 30) { Clicked = () => Screen.ShowChestTip(this) };
        _sheet.Add(_note.Sized(310, 90).On(Anchor.Top, y: 66));
        var rarity = new Row { Align = new(.5f), Padding = new(26, 0, 26, 6), FitsWidth = true, With = [_rarityBack], Children = [_rarity] };
        var words = new Column
        {
            Gap = 12,
            Align = new(.5f, 1),
            Children = [rarity.Sized(height: 60), _chestName.Sized(height: 44), BuyChestButton.Sized(Width - 56, 104)]
        };
        Rect.Size = new(Width, Height);
        With = [new KeptClear()];
        Children =
        [
            _card.In(Anchor.Fill),
            _sheet.Sized(356, 356).On(Anchor.Top, y: 170),
            // The chest stands in front of the lower half of the drawing.
            _chestImage.Sized(240, 240).On(Anchor.Top, y: 366),
            words.In(Anchor.Top, new(0, 464, 0, 0)),
            TipButton.On(Anchor.TopRight, 30, 4)
        ];
    }

    public BlockButton BuyChestButton { get; }

    /// <summary>The button that shows what the chest can contain.</summary>
    public RoundButton TipButton { get; }

    /// <summary>The chest. Only available after <see cref="SetData"/> was called.</summary>
    public SurpriseDecorChest Chest { get; private set; } = null!;

    /// <summary>Whether the button shows "Free" instead of the price, because the tutorial gives the player this chest. Needs a <see cref="Chest"/>.</summary>
    /// <remarks>The purchase still costs the price. The tutorial has given the player the compasses for it.</remarks>
    public bool IsFree
    {
        get;
        set
        {
            field = value;
            ShowCost();
        }
    }

    ArchitectureBureauScreen Screen => Object.GetAbove<ArchitectureBureauScreen>()!;

    /// <param name="chest">The chest. The model of its <see cref="SurpriseDecorChest.GetPictured"/> must be loaded.</param>
    public void SetData(SurpriseDecorChest chest)
    {
        Chest = chest;
        // The button shows the price again, even if the previous chest was free.
        IsFree = false;
        _chestName.Localized(chest.caption);
        _chestImage.Sprite = chest.closedView.GetSprite();
        _sheet.Shape = new BlueprintShape(chest.GetPictured()?.uiView.guid ?? "");
        var rarity = chest.RarityKeys.Max();
        var tone = RarityTones[(int)rarity];
        _rarityBack.Shape = new BlockShape(tone, 20, 6);
        _rarity.WithOutline(tone.Ink).Localized(Rarities[rarity]);
        // Each rarity has its own angle, from -6 to 3 degrees, so that the drawings on neighbouring cards aren't parallel.
        _sheet.Object.Angles = new(0, 0, 3 * (int)rarity - 6);

        // A chest whose decorations come later is grey, and can't be bought.
        bool isOpen = chest.CanDropDecor;
        _card.Shape = new BlockShape(isOpen ? Palette.Card : Tone.Off, 36, 9);
        _chestImage.Material = isOpen ? null : Grey.Material;
        _note.Localized(!isOpen ? NothingYet : chest.ContainsNotBuiltDecors ? null : OnlyDuplicates);
        BuyChestButton.Object.Active = isOpen;
    }

    /// <summary>Shows the price, in red if the player can't pay it. Must be called again when the player's items have changed.</summary>
    public void ShowCost()
    {
        var cost = Chest.cost;
        bool canPay = Inventory.InstanceReadonly.Enough(cost);
        string price = canPay ? $"{cost.amount}" : CountPill.Red(cost.amount);
        BuyChestButton.Tone = canPay ? Tone.Leaf : Tone.Milk;
        BuyChestButton.Localized(IsFree ? GlobalKeys.Free : null);
        BuyChestButton.Icon = IsFree ? null : cost.GetIcon();
        BuyChestButton.Price = IsFree ? "" : price;
    }
}
