using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Trade;

/// <summary>The card of a chest, with a picture of a decoration that it can contain.</summary>
public sealed class BureauItemView : UIComponent, IDataView<SurpriseDecorChest>
{
    public const float Width = 428, Height = 720;

    static readonly Lkey OnlyDuplicates = "You have all of these";
    static readonly Lkey NothingYet = "Its decorations come later";

    /// <summary>The colours of the label for each rarity, starting with the most common one.</summary>
    static readonly Tone[] Tones = [Tone.Leaf, Tone.Sky, Tone.Honey, Tone.Berry];

    static readonly LkeyCollection<CitySurpriseDecorSlotData.Rarity> Rarities = new()
    {
        { CitySurpriseDecorSlotData.Rarity.Common, "Common" },
        { CitySurpriseDecorSlotData.Rarity.Rare, "Rare" },
        { CitySurpriseDecorSlotData.Rarity.Unique, "Unique" },
        { CitySurpriseDecorSlotData.Rarity.Gorgeous, "Gorgeous" },
    };

    readonly ShapeImage _card = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _sheet = new() { TakesPointers = false };
    readonly ShapeImage _rarityBack = new() { TakesPointers = false };
    readonly Label _rarity = Lettering.Outlined("", 30), _chestName = Lettering.Plain("", 36), _note = Lettering.Outlined("", 28).Centred();
    readonly Image _chestImage = new() { KeepsAspect = true, TakesPointers = false };

    public BureauItemView()
    {
        var rarity = new Panel { With = [_rarityBack, new Row { Align = new(.5f), Padding = new(26, 0, 26, 6), FitsWidth = true }], Children = [_rarity] };
        BuyChestButton = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 46, IgnoresDoubleClicks = true, Clicked = () => Screen.BuyChest(this).Forget() };
        TipButton = new(Tone.Sky, "info", 30) { Clicked = () => Screen.ShowChestTip(this) };
        _sheet.Add(_note.Around(178, 66, 310, 90));
        Rect.Size = new(Width, Height);
        With = [new KeptClear()];
        Children =
        [
            _card,
            _sheet.Around(Width / 2, 170, 356, 356),
            _chestImage.Around(Width / 2, 366, 240, 240),
            rarity.Around(Width / 2, 494, 160, 60),
            _chestName.Around(Width / 2, 558),
            BuyChestButton.Around(Width / 2, 642, Width - 56, 104),
            TipButton.Around(Width - 30, 4, 60, 67),
        ];
    }

    public BlockButton BuyChestButton { get; }

    /// <summary>The button that shows what the chest can contain.</summary>
    public RoundButton TipButton { get; }

    /// <summary>The chest. Only available after <see cref="SetData"/> was called.</summary>
    public SurpriseDecorChest Chest { get; private set; } = null!;

    /// <summary>Whether the card shows "Free" instead of the price. Set by the tutorial, in which the player gets the first chest as a gift.</summary>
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

    /// <summary>Returns the decoration to show on the card: the rarest one that the player doesn't have, otherwise the rarest of all.</summary>
    public static CitySurpriseDecorSlotData? GetPictured(SurpriseDecorChest chest)
    {
        var all = chest.CanDropDecor
            ? chest.AvailableDecors
            : CityData.Instance.AllSlots.OfType<CitySurpriseDecorInstanceData>().Where(lot => chest.RarityKeys.Contains(lot.SlotData!.rarity));
        return all.OrderBy(lot => PlayerCity.InstanceReadonly.slots[lot.sceneId] is PlayerCitySlotSurpriseDecor { IsBuilt: true })
            .ThenByDescending(lot => lot.SlotData!.rarity).FirstOrDefault()?.SlotData;
    }

    public void SetData(SurpriseDecorChest chest)
    {
        Chest = chest;
        IsFree = false;
        bool isOpen = chest.CanDropDecor;
        var best = chest.RarityKeys.Max();
        _card.Shape = new BlockShape(isOpen ? Palette.Card : Tone.Off, 36, 9);
        _sheet.Shape = new BlueprintShape(GetPictured(chest)?.uiView.guid ?? "");
        _sheet.Object.Angles = new(0, 0, (int)best * 3 - 6);
        _chestImage.Sprite = chest.closedView.GetSprite();
        _chestImage.Material = isOpen ? null : Grey.Material;
        _rarityBack.Shape = new BlockShape(Tones[(int)best], 20, 6);
        _rarity.WithOutline(Tones[(int)best].Ink).Localized(Rarities[best]);
        _chestName.Localized(chest.caption);
        _note.Localized(!isOpen ? NothingYet : chest.ContainsNotBuiltDecors ? null : OnlyDuplicates);
        BuyChestButton.Object.Active = isOpen;
    }

    /// <summary>Shows the price, and whether the player can pay it.</summary>
    public void ShowCost()
    {
        bool canPay = Inventory.InstanceReadonly.Enough(Chest.cost);
        BuyChestButton.Tone = canPay ? Tone.Leaf : Tone.Milk;
        BuyChestButton.Icon = IsFree ? null : Chest.cost.GetIcon();
        BuyChestButton.Price = IsFree ? "" : canPay ? $"{Chest.cost.amount}" : CountPill.Red(Chest.cost.amount);
        BuyChestButton.Localized(IsFree ? GlobalKeys.Free : null);
    }
}
